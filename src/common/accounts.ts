import { storage, tabStorage } from '@/shell/storage'
import { sameId } from '@/plain/records'
import { $user } from './user'

/**
 * An account that has signed in on this device. The last one used comes first in the list. `cmp` is the company's id, which older
 * lists lack.
 */
export interface RememberedAccount { token: string; userType: number; name: string; company: string; cmp?: string; id: number }

const listKey = 'userList'
const tokenKey = ({ userType, id }: Pick<RememberedAccount, 'userType' | 'id'>) => `userToken.${userType}.${id}`

/**
 * The keys of the session on the device: its token, its company, and `owner`, which names its user and is written last. A tab
 * keeps its own values until it takes over those of another tab.
 */
export const sessionKeys = ['token2', 'cmp2', 'owner']

/** Where a tab keeps the rights of a session that came with a link. It has no others. */
export const linkRightsKey = 'linkRights'
/**
 * Whether the session came with a link. Such a session has no home tab and opens only the pages that the link leads to. It belongs
 * to this tab alone, also after a reload: the phone's other tabs keep their own session.
 */
export const isFromLink = () => !!tabStorage.get(linkRightsKey)
/** Whether this tab keeps a key for itself, apart from the device: that is so for the session of a link. */
export const isOfTab = (key: string) => isFromLink() && sessionKeys.includes(key)

/** The requests without an answer, see `journal`. */
export const journalKey = 'unanswered'

/**
 * Whether the device stores a key encrypted. Over plain http browsers cannot encrypt, and forget such values when the app is closed:
 * there the journal stays readable, since a restart must not lose it.
 */
export const isSecretKey = (key: string) => sessionKeys.includes(key) || key === listKey || key.startsWith('userToken.')
  || (window.isSecureContext && key.startsWith(journalKey))

export const rememberedAccounts = () => storage.read<RememberedAccount[]>(listKey, [])
  // Older lists contain the tokens.
  .map((account) => ({ ...account, token: account.token || storage.get(tokenKey(account)) }))

export function storeAccounts(accounts: RememberedAccount[]) {
  for (const account of accounts) if (account.token) storage.set(tokenKey(account), account.token)
  const list = accounts.map(({ userType, name, company, cmp, id }) => ({ userType, name, company, cmp, id }))
  storage.set(listKey, JSON.stringify(list))
}

export const forgetToken = (account: RememberedAccount) => storage.remove(tokenKey(account))

export const isSameAccount = (one: Pick<RememberedAccount, 'userType' | 'id'>, other: Pick<RememberedAccount, 'userType' | 'id'>) =>
  sameId(one.id, other.id) && sameId(one.userType, other.userType)

export function currentAccount(): RememberedAccount {
  const { userType, name, company, id } = $user
  return { token: storage.get('token2'), userType, name, company, cmp: storage.get('cmp2'), id }
}

/** Puts the signed-in account at the top of the list, with its new token. */
export function rememberAccount() {
  const account = currentAccount()
  storeAccounts([account, ...rememberedAccounts().filter((other) => !isSameAccount(other, account))])
}
