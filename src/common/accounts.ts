import { storage, tabStorage } from '@/shell/storage'
import { sameId } from '@/plain/records'
import { $user } from './user'

/** An account that has signed in on this device; the one used last stands first. */
export interface RememberedAccount { token: string; userType: number; name: string; company: string; id: number }

const listKey = 'userList'
const tokenKey = ({ userType, id }: Pick<RememberedAccount, 'userType' | 'id'>) => `userToken.${userType}.${id}`

/**
 * What a session consists of on the device: its token, its company, and `owner`, which says whose it is and is written last.
 * A tab goes on with its own until it is told to follow.
 */
export const sessionKeys = ['token2', 'cmp2', 'owner']

/** The only rights that a link's session has, for its tab. */
export const linkRightsKey = 'linkRights'
/**
 * The session came with a link: it opens what the link's page leads to, and has no home tab. Only this tab
 * has it, also after a reload: the phone and its other tabs keep their own session.
 */
export const isFromLink = () => !!tabStorage.get(linkRightsKey)
/** What such a tab keeps apart from the device. */
export const isOfTab = (key: string) => isFromLink() && sessionKeys.includes(key)

/** What the device keeps encrypted. */
export const isSecretKey = (key: string) => sessionKeys.includes(key) || key === listKey || key.startsWith('userToken.')

export const rememberedAccounts = () => storage.read<RememberedAccount[]>(listKey, [])
  // Older lists carry the tokens themselves.
  .map((account) => ({ ...account, token: account.token || storage.get(tokenKey(account)) }))

export function storeAccounts(accounts: RememberedAccount[]) {
  for (const account of accounts) if (account.token) storage.set(tokenKey(account), account.token)
  const list = accounts.map(({ userType, name, company, id }) => ({ userType, name, company, id }))
  storage.set(listKey, JSON.stringify(list))
}

export const forgetToken = (account: RememberedAccount) => storage.remove(tokenKey(account))

export const isSameAccount = (one: Pick<RememberedAccount, 'userType' | 'id'>, other: Pick<RememberedAccount, 'userType' | 'id'>) =>
  sameId(one.id, other.id) && sameId(one.userType, other.userType)

export function currentAccount(): RememberedAccount {
  const { userType, name, company, id } = $user
  return { token: storage.get('token2'), userType, name, company, id }
}

/** Puts the signed-in account first, with its new token. */
export function rememberAccount() {
  const account = currentAccount()
  storeAccounts([account, ...rememberedAccounts().filter((other) => !isSameAccount(other, account))])
}
