/*
 * Loads a table from the card brands address and keeps the response as it arrived; until the first
 * success the state holds an empty object that counts as loading.
 */
import { cardBrandsUrl } from '@kovani/app/services/endpoints/editions';
import { defineRequest } from '../defineRequest';
import { reducerOf } from '../sliceTools';

/** Loads the table that maps card brands to banks. */
export const getCardInfoDataFromCms = defineRequest('cardvalidity/LOAD_CARD_INFO_DATA', {
  url: () => cardBrandsUrl(),
  quiet: true,
});

interface CardValidityState {
  /**
   * No read function narrows the response, so data stays unknown and its users must check its
   * shape.
   */
  readonly cardInfoData: { readonly data: unknown; readonly isLoading: boolean };
}

export const cardValidityReducer = reducerOf<CardValidityState>(
  { cardInfoData: { data: {}, isLoading: true } },
  getCardInfoDataFromCms.on({
    success: (_state, _params, data) => ({ cardInfoData: { data, isLoading: false } }),
  }),
);
