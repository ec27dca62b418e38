import { customers, carriers } from './data/customers'
import { materials, materialWarehouses, suppliers } from './data/materials'
import { companyAccounts } from './data/money'
import { machines, processes } from './data/processes'
import { products } from './data/products'
import { movements } from './data/movements'
import { orders } from './data/orders'
import { bookings, bundles, workBills } from './data/pieces'
import { plans } from './data/plans'
import { purchases } from './data/purchases'
import { roles } from './data/rights'
import { employees } from './data/staff'
import { boxes } from './data/stockCodes'
import { warehouses } from './data/warehouses'
import { Table } from './table'

/** The company's books: everything starts as it was seeded and changes with what pages send. */
export const books = {
  employees: new Table(employees),
  roles: new Table(roles),
  products: new Table(products),
  processes: new Table(processes),
  machines: new Table(machines),
  customers: new Table(customers),
  carriers: new Table(carriers),
  warehouses: new Table(warehouses),
  suppliers: new Table(suppliers),
  materials: new Table(materials),
  materialWarehouses: new Table(materialWarehouses),
  accounts: new Table(companyAccounts),
  orders: new Table(orders),
  pieceCodes: new Table(bundles),
  bookings: new Table(bookings),
  purchases: new Table(purchases),
  plans: new Table(plans),
  workBills: new Table(workBills),
  boxes: new Table(boxes),
  movements: new Table(movements),
}
