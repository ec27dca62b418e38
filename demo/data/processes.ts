/*
 * Lists the factory's steps in working order, with roles and rates, and its machines. Product
 * routings copy these steps and pick some out by name, so 打孔, 质检 and 包装 cannot be renamed here
 * alone.
 */
import type { Machine, Process } from '../../src/api/records/process'
import { Table } from '../table'
import { roleId } from './staff'

/** The way of a shoe through the factory, with who books the step and its two rates. */
const steps: [name: string, roles: string[], price1: number, price2: number][] = [
  ['裁断', ['裁断工'], 0.45, 0.4],
  ['削皮', ['裁断工'], 0.25, 0.22],
  ['折边', ['车工'], 0.6, 0.55],
  ['打孔', ['车工'], 0.15, 0.12],
  ['针车', ['车工', '针车组长'], 2.8, 2.6],
  ['套楦', ['成型工'], 0.5, 0.45],
  ['绷帮', ['成型工'], 1.2, 1.1],
  ['刷胶', ['成型工'], 0.7, 0.65],
  ['贴底', ['成型工'], 0.9, 0.8],
  ['压底', ['成型工'], 0.3, 0.28],
  ['脱楦', ['成型工'], 0.2, 0.18],
  ['清洁整饰', ['包装工'], 0.35, 0.3],
  ['质检', ['质检员'], 0.3, 0.3],
  ['包装', ['包装工'], 0.4, 0.38],
]

/**
 * Id and sort both come from the position, so a step put in between renumbers those after it. 质检
 * alone gets type 1.
 */
export const processes = new Table<Process>(steps.map(([name, roles, price1, price2], index) => ({
  id: index + 1, name, roles: roles.map(roleId), roleNames: roles, sort: index + 1, price1, price2,
  open: 1, open2: 0, mix: 0, valid: 1, needConfirm: 0, type: name === '质检' ? 1 : 0, money: 0, per1: 7, per2: 3, setAll: '',
})))

export const machines = new Table<Machine>(['针车一号线', '针车二号线', '成型一号机', '成型二号机', '冷热定型机']
  .map((name, index) => ({ id: index + 1, name, code: `JW${String(index + 1).padStart(3, '0')}` })))
