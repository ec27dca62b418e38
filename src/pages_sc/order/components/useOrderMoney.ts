import { ref } from 'vue'
import type { OrderForm } from '@/api/order'
import { json } from '@/api/endpoint'
import type { CompanyAccount } from '@/api/records/system'
import { getCompanyAccount } from '@/api/system'
import { $api } from '@/common'

export interface OrderMoney { money: number | ''; date: string; accountid: number | '' }

/** Manages the payment and the waiver that are booked with a new order, each on one of the company's accounts. */
export function useOrderMoney() {
  const companyAccount = ref<CompanyAccount[]>([])
  const payment = ref<OrderMoney>({ money: '', date: '', accountid: '' })
  const waiver = ref<OrderMoney>({ money: '', date: '', accountid: '' })

  async function loadAccounts() {
    if (companyAccount.value.length) return
    const { data } = await $api.postUnshown(getCompanyAccount)
    companyAccount.value = data ?? []
    const usual = companyAccount.value.find(({ isdefault }) => isdefault === 1) ?? companyAccount.value[0]
    payment.value.accountid = waiver.value.accountid = usual?.id ?? ''
  }

  /** Returns the fields for the order, whose own account is that of the waiver. */
  function fields(): Pick<OrderForm, 'pay' | 'paydata' | 'free' | 'freedate' | 'accountid' | 'accountname'> {
    const { money, date, accountid } = payment.value
    const { accountid: own } = waiver.value
    return {
      pay: '', paydata: Number(money) > 0 ? json([{ pay: Number(money), paydate: date, accountid }]) : '',
      free: waiver.value.money, freedate: waiver.value.date,
      accountid: own, accountname: companyAccount.value.find(({ id }) => id === own)?.name ?? '',
    }
  }
  return { companyAccount, payment, waiver, loadAccounts, fields }
}
