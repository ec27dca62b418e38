import { customers, carriers } from './data/customers'
import { materials, materialWarehouses, suppliers } from './data/materials'
import { machines, processes } from './data/processes'
import { products } from './data/products'
import { roles } from './data/rights'
import { employees } from './data/staff'
import { warehouses } from './data/warehouses'
import { Table } from './table'

/** What the company keeps while it runs: everything starts as it was seeded and changes with what pages send. */
export const company = {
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
}
