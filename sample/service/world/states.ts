/** States of residence, by the codes that profiles are saved with. */
export const STATES: Readonly<Record<string, string>> = {
  AS: 'Assam',
  BR: 'Bihar',
  DL: 'Delhi',
  GJ: 'Gujarat',
  KA: 'Karnataka',
  KL: 'Kerala',
  MH: 'Maharashtra',
  TN: 'Tamil Nadu',
  UP: 'Uttar Pradesh',
  WB: 'West Bengal',
};
