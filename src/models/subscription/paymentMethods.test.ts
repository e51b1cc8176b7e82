/*
 * Checks the gateway form for four payment kinds, and the maps built from error lists, including
 * the entries that must be left out.
 */
import { expect, it } from 'vitest';
import { getJuspayFormData, paymentMethodHelper } from './paymentMethods';

it.each([
  ['UPI', ['txn_type', 'upi_vpa'], 'UPI', 'UPI'],
  ['Saved Card Payment', ['card_security_code', 'card_token'], 'CARD', 'CARD'],
  ['Net Banking', [], 'NB', 'SBI'],
  ['Wallets', [], '', ''],
])('builds the gateway form for %s', (kind, own, type, method) => {
  const form = getJuspayFormData(kind, { bank: 'SBI' }, 'ORD1');
  // Cuts off the 14 fields that all kinds share, which follow the method's own fields. Adding a
  // shared field means changing this number.
  expect([...form.keys()].slice(0, -14)).toEqual(own);
  expect(['payment_method_type', 'payment_method', 'order_id'].map((name) => form.get(name))).toEqual([
    type,
    method,
    'ORD1',
  ]);
});

it('indexes payment errors; later entries override earlier ones', () => {
  const [early, late] = [0, 1].map((state) => ({ payment_method_name: 'paytm', state }));
  const bank = { payment_method_name: 'ALL', issuer: 'SBI' };
  const { transformVpaErrorData, transFormNetbankingData } = paymentMethodHelper;
  expect(transformVpaErrorData([early, null, late, bank, { payment_method_name: 'ALL' }])).toEqual({
    vpa: { paytm: late },
    general: { SBI: bank },
  });
  // State 0 is a valid key and stays, while a negative or missing state is dropped.
  expect(transFormNetbankingData({ events: [bank], message_details: [early, { state: -1 }, {}] })).toEqual({
    events: { SBI: bank },
    errorTypes: { 0: early },
  });
  // Without events, the message details are left out as well.
  expect(transFormNetbankingData({ events: [], message_details: [early] })).toEqual({});
});
