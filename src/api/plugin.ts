import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import ts from 'typescript'
import type { Plugin } from 'vite'

const folder = fileURLToPath(new URL('.', import.meta.url)).replaceAll('\\', '/')

/**
 * Servers send `null` for a list or a text that is empty, and for a sum of nothing. What is promised, only the types know,
 * and they are gone when the app runs. So this hands the names of each endpoint's answer to `post`:
 * `detail,img/name,remark/price,unit/children/data/{"data":[]}` are lists, texts, numbers, those of the three that may be missing,
 * the lists that the answer itself has, not its records, and what the whole answer is when there is nothing.
 */
export function promisedValues(): Plugin {
  let types: Types | undefined
  return {
    name: 'promised-values',
    enforce: 'pre',
    transform(code, id) {
      if (!id.startsWith(folder) || !/^\w+\.ts$/.test(id.slice(folder.length))) return
      types ??= readTypes()
      for (const file of types.files) this.addWatchFile(file)
      return { code: withPromises(code, types.declared), map: null }
    },
    watchChange: () => { types = undefined },
  }
}

interface Types { files: string[]; declared: Map<string, ts.Node[]> }

function readTypes(): Types {
  const files = ['', 'records/'].flatMap((sub) => readdirSync(folder + sub).map((name) => folder + sub + name))
    .filter((file) => /(?<!\.test|plugin)\.ts$/.test(file))
  const declared = new Map<string, ts.Node[]>()
  for (const file of files) {
    for (const statement of parse(readFileSync(file, 'utf8')).statements) {
      if (!ts.isInterfaceDeclaration(statement) && !ts.isTypeAliasDeclaration(statement)) continue
      const { text } = statement.name
      declared.set(text, [...declared.get(text) ?? [], statement])
    }
  }
  return { files, declared }
}

const parse = (code: string) => ts.createSourceFile('', code, ts.ScriptTarget.Latest, true)

function withPromises(code: string, declared: Types['declared']): string {
  const inserts: [number, string][] = []
  const visit = (node: ts.Node) => {
    if (ts.isCallExpression(node) && /^(post|get)$/.test(node.expression.getText()) && node.typeArguments?.[1]) {
      const names = promises(node.typeArguments[1], declared)
      if (names !== '/////') inserts.push([node.arguments[0]!.end, `, ${JSON.stringify(names)}`])
    }
    ts.forEachChild(node, visit)
  }
  visit(parse(code))
  return inserts.reduceRight((text, [at, insert]) => text.slice(0, at) + insert + text.slice(at), code)
}

/** A name that stands for several kinds of values within one answer is left out. It may be missing if it may be so everywhere. */
function promises(answer: ts.TypeNode, declared: Types['declared']): string {
  const kinds = new Map<string, Set<Kind>>()
  const sure = new Set<string>()
  const own = new Set<string>()
  /** 0 within the answer itself, more within its records. */
  let depth = 0
  const note = (name: string, type: ts.Node | undefined, mayMiss: boolean) => {
    kinds.set(name, (kinds.get(name) ?? new Set()).add(kindOf(type, declared)))
    if (mayMiss) return
    sure.add(name)
    if (!depth && kindOf(type, declared) === 'list') own.add(name)
  }
  const seen = new Set<string>()
  /** `skipped` are names that an `Omit` around this node takes away; `given` is what stands for a type's parameters. */
  const visit = (node: ts.Node, skipped: readonly string[] = [], given: Given = {}): void => {
    if (ts.isPropertySignature(node)) {
      const { text } = node.name as ts.Identifier
      if (skipped.includes(text)) return
      note(text, node.type, !!node.questionToken)
      depth += 1
      if (node.type) visit(node.type, [], given)
      depth -= 1
      return
    }
    const name = nameOf(node)
    const args = (name && (node as ts.NodeWithTypeArguments).typeArguments) || []
    if (name === 'Omit') return visit(args[0]!, [...skipped, ...literals(args[1]!, given, declared)], given)
    if (name === 'Record') {
      const mayMiss = nameOf(node.parent) === 'Partial'
      for (const text of literals(args[0]!, given, declared)) if (!skipped.includes(text)) note(text, args[1], mayMiss)
      return visit(args[1]!, [], given)
    }
    const taken = args.map((one) => literals(one, given, declared))
    const way = `${name}-${skipped.join()}-${taken.join('-')}`
    if (name && !seen.has(way)) {
      seen.add(way)
      for (const declaration of declared.get(name) ?? []) {
        const { typeParameters = [] } = declaration as ts.TypeAliasDeclaration
        visit(declaration, skipped, Object.fromEntries(typeParameters.map((one, at) => [one.name.text, taken[at] ?? []])))
      }
    }
    // What a `NestedList` is given are its rows.
    const isGiven = declared.has(name ?? '')
    if (isGiven) depth += 1
    ts.forEachChild(node, (child) => visit(child, skipped, given))
    if (isGiven) depth -= 1
  }
  visit(answer)
  const promiseOf = ([name, [kind, ...others]]: [string, Set<Kind>]) =>
    kind !== 'other' && !others.length && (!sure.has(name) ? 'missing' : kind !== 'number' || !isId.test(name) ? kind : undefined)
  const named = ['list', 'text', 'number', 'missing'].map((promise) =>
    [...kinds].filter((found) => promiseOf(found) === promise).map(([name]) => name).sort().join())
  return [...named, kindOf(answer, declared) === 'list' ? '' : [...own].join(), nothing(answer, declared)].join('/')
}

/** Numbers that name something, or a place on the map: where there is none, it is not 0. Others say `number | null` in their type. */
const isId = /id$|^(category|emp|(in|out)?ware|lat|lng|parent|supply|warehouse)$/i

/** What stands in place of an answer that is `null`, as JSON: no rows, be they the whole answer or beside their sums, or no text. */
function nothing(answer: ts.TypeNode, declared: Types['declared']): string {
  const rows = rowsWithin(answer, declared)
  const kind = kindOf(answer, declared)
  return rows ? `{"${rows}":[]}` : kind === 'list' ? '[]' : kind === 'text' ? '""' : ''
}

/** Under which name an answer holds its rows, if it is nothing but a list, or one with sums beside it. */
function rowsWithin(type: ts.Node, declared: Types['declared']): string {
  if (ts.isTypeLiteralNode(type)) return /^\{\s*data: .+\[\];?\s*\}$/.test(type.getText()) && type.members.length === 1 ? 'data' : ''
  const name = nameOf(type)
  if (name === 'NestedList') return 'data'
  if (name === 'SummedList') return 'list'
  const [alias] = declared.get(name ?? '') ?? []
  return alias && ts.isTypeAliasDeclaration(alias) ? rowsWithin(alias.type, declared) : ''
}

/** By type parameter, the texts that were given for it. */
type Given = Partial<Record<string, string[]>>

/** The texts of `'date' | 'empName'`, also where a type's name or parameter stands for them. */
function literals(type: ts.Node, given: Given, declared: Types['declared']): string[] {
  if (ts.isLiteralTypeNode(type) && ts.isStringLiteral(type.literal)) return [type.literal.text]
  if (ts.isUnionTypeNode(type)) return type.types.flatMap((one) => literals(one, given, declared))
  const name = nameOf(type) ?? ''
  const [alias] = declared.get(name) ?? []
  return given[name] ?? (alias && ts.isTypeAliasDeclaration(alias) ? literals(alias.type, given, declared) : [])
}

type Kind = 'list' | 'text' | 'number' | 'other'

function kindOf(type: ts.Node | undefined, declared: Types['declared']): Kind {
  const [alias] = declared.get(nameOf(type) ?? '') ?? []
  if (alias && ts.isTypeAliasDeclaration(alias)) return kindOf(alias.type, declared)
  if (type && ts.isArrayTypeNode(type)) return 'list'
  // `number | ''`: whoever may have no number has an empty text.
  if (type && ts.isUnionTypeNode(type) && type.types.some((one) => one.getText() === "''")) return 'text'
  return type?.kind === ts.SyntaxKind.StringKeyword ? 'text' : type?.kind === ts.SyntaxKind.NumberKeyword ? 'number' : 'other'
}

function nameOf(type?: ts.Node): string | undefined {
  if (type && ts.isTypeReferenceNode(type)) return type.typeName.getText()
  return type && ts.isExpressionWithTypeArguments(type) ? type.expression.getText() : undefined
}
