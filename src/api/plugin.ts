import { readdirSync } from 'node:fs'
import ts from 'typescript'
import type { Plugin } from 'vite'
import type { Shape } from './endpoint.ts'

const folder = `${import.meta.dirname.replaceAll('\\', '/')}/`

/**
 * Adds the shape of each endpoint's answer to its `post` call. Only the types say what an answer looks like, and they are
 * gone when the app runs.
 */
export function answerShapes(): Plugin {
  let program: ts.Program | undefined
  return {
    name: 'answer-shapes',
    enforce: 'pre',
    transform(code, id) {
      if (!id.startsWith(folder) || !/^\w+\.ts$/.test(id.slice(folder.length))) return
      program ??= readTables()
      for (const { fileName } of program.getSourceFiles()) if (fileName.startsWith(folder)) this.addWatchFile(fileName)
      return { code: withShapes(code, program.getSourceFile(id)!, program.getTypeChecker()), map: null }
    },
    watchChange: () => { program = undefined },
  }
}

/** Opens the endpoint tables in the TypeScript compiler. */
export const readTables = () =>
  ts.createProgram(readdirSync(folder).filter((name) => /^\w+\.ts$/.test(name)).map((name) => folder + name), {
    strict: true, types: [], lib: ['lib.es2022.d.ts'], module: ts.ModuleKind.ESNext, moduleResolution: ts.ModuleResolutionKind.Bundler,
  })

/** Finds each `post<Fields, Data>(path)` in a table. */
export function endpointsIn(file: ts.SourceFile) {
  const found: { path: ts.StringLiteral; types: readonly ts.TypeNode[] }[] = []
  const visit = (node: ts.Node) => {
    if (ts.isCallExpression(node) && ts.isIdentifier(node.expression) && /^(post|get)$/.test(node.expression.text)) {
      found.push({ path: node.arguments[0] as ts.StringLiteral, types: node.typeArguments ?? [] })
    }
    ts.forEachChild(node, visit)
  }
  visit(file)
  return found
}

function withShapes(code: string, file: ts.SourceFile, checker: ts.TypeChecker): string {
  const inserts = endpointsIn(file).flatMap(({ path, types: [, data] }): [number, string][] => {
    const shape = data && shapeOf([checker.getTypeFromTypeNode(data)], checker)
    return shape === undefined ? [] : [[path.end, `, ${JSON.stringify(shape)}`]]
  })
  return inserts.reduceRight((text, [at, insert]) => text.slice(0, at) + insert + text.slice(at), code)
}

/** The names of ids and coordinates: a missing one must not become 0. Other such numbers have the type `number | null`. */
const isId = /id$|^(category|emp|(in|out)?ware|lat|lng|parent|supply|warehouse)$/i

/**
 * Returns one shape for all the types, or undefined if the value stays as the server sends it. `around` is the type of the
 * record that has the value, under `name`.
 */
function shapeOf(types: readonly ts.Type[], checker: ts.TypeChecker, name = '', around?: ts.Type): Shape | undefined {
  const { Undefined, Null, String, Number, NumberLike, BooleanLike, Object, Intersection } = ts.TypeFlags
  const kinds = types.flatMap((type) => (type.isUnion() ? type.types : [type])).filter(({ flags }) => !(flags & Undefined))
  const are = (flags: ts.TypeFlags) => kinds.every((kind) => kind.flags & flags)
  if (!kinds.length) return undefined
  if (are(String)) return ''
  if (are(Number) && !isId.test(name)) return 0
  // Some servers send booleans as 1 and 0.
  if (are(NumberLike | BooleanLike | Null)) return null
  if (kinds.every((kind) => kind.flags & NumberLike || (kind.isStringLiteral() && !kind.value))) return '0'
  const isList = (kind: ts.Type) => checker.isArrayType(kind) || checker.isTupleType(kind)
  if (kinds.every(isList)) {
    const items = kinds.flatMap((kind) => checker.getTypeArguments(kind as ts.TypeReference))
    return around && items.includes(around) ? [] : [shapeOf(items, checker) ?? {}]
  }
  const records = kinds.filter(({ flags }) => !(flags & Null))
  const isRecord = (kind: ts.Type) => kind.flags & (Object | Intersection) && !isList(kind) && !checker.isTypeAssignableTo(kind, checker.getStringType())
  return records.every(isRecord) ? membersOf(records, checker) : undefined
}

function membersOf(records: ts.Type[], checker: ts.TypeChecker): Shape | undefined {
  const members: Record<string, Shape> = {}
  const others: Record<string, Shape> = {}
  // Sorted: the checker's own order changes with the order of the files, and would rename built files that are the same.
  for (const name of [...new Set(records.flatMap((record) => record.getProperties().map((member) => member.name)))].sort()) {
    const found = records.flatMap((record) => record.getProperty(name) ?? [])
    const shape = shapeOf(found.map((member) => checker.getTypeOfSymbol(member)), checker, name, records[0])
    if (found.some(({ flags }) => flags & ts.SymbolFlags.Optional)) others[name] = shape === undefined ? {} : shape
    else if (shape !== undefined) members[name] = shape
  }
  const any = shapeOf(records.flatMap((record) => record.getStringIndexType() ?? []), checker)
  if (any !== undefined) members['*'] = any
  if (Object.keys(others).length) members['?'] = others
  return Object.keys(members).length ? members : undefined
}
