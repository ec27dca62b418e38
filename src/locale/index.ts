/*
 * Gathers the namespaces of texts into one object, from which the type of valid keys is derived.
 * The property name in `tables`, not the file name, becomes the first part of a key:
 * `indexPage.ts` is registered as `index`, so its texts are read as `index.userLogin`. The build
 * plugin runs this module and flattens it into one table for each language, and `t` looks keys up
 * in those. A new namespace needs both an import and an entry in `tables`, or its keys neither
 * compile nor load.
 */
import about from './about'
import advanceShare from './advanceShare'
import app from './app'
import attendance from './attendance'
import billboard from './billboard'
import blue from './blue'
import contact from './contact'
import customer from './customer'
import date from './date'
import emp from './emp'
import feedback from './feedback'
import filter from './filter'
import fund from './fund'
import home from './home'
import indexPage from './indexPage'
import info from './info'
import invoice from './invoice'
import language from './language'
import my from './my'
import notice from './notice'
import opt from './opt'
import order from './order'
import orderInfo from './orderInfo'
import orderShare from './orderShare'
import pages from './pages'
import pagesSc from './pagesSc'
import pagesTr from './pagesTr'
import payment from './payment'
import piece from './piece'
import plan from './plan'
import print from './print'
import printing from './printing'
import process from './process'
import product from './product'
import purchase from './purchase'
import regshare from './regshare'
import search from './search'
import send from './send'
import sendShare from './sendShare'
import settlement from './settlement'
import share from './share'
import store from './store'
import supply from './supply'
import system from './system'

/** Every text of the app: the key `system.save` is `save` in the table `system`. */
export const tables = {
  app,
  system,
  printing,
  emp,
  filter,
  index: indexPage,
  my,
  language,
  notice,
  about,
  share,
  date,
  order,
  product,
  payment,
  store,
  send,
  purchase,
  home,
  opt,
  orderShare,
  supply,
  advanceShare,
  sendShare,
  orderInfo,
  blue,
  print,
  feedback,
  regshare,
  piece,
  plan,
  process,
  attendance,
  fund,
  contact,
  invoice,
  customer,
  settlement,
  billboard,
  info,
  search,
  pages,
  pagesSc,
  pagesTr,
}

/**
 * Inferred from the object on purpose of `TextKey`: an annotation with `string` keys would widen
 * the names, and misspelt keys would then compile.
 */
type Tables = typeof tables

/** All keys, so that a misspelt one doesn't compile. */
export type TextKey = { [Name in keyof Tables]: `${Name}.${keyof Tables[Name] & string}` }[keyof Tables]
