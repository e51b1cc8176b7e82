import type { Thunk, TypedRequestAction } from '@kovani/app/store/requestAction';
import { clearValidateReferralAllFail } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { isRefusal } from '@kovani/app/store/withOutcome';

/** Nothing is known about the code. */
export interface Unchecked {
  readonly is: 'unchecked' | 'rateLimited';
  readonly reason: string;
}

type CodeCheck<Data> =
  { readonly is: 'answered'; readonly data: Data } | { readonly is: 'invalid' } | Unchecked;

/** Sends a request that prices plans with a code. */
export const checkCode =
  <Data>(request: TypedRequestAction<Data>): Thunk<Promise<CodeCheck<Data>>, RootState> =>
  async (dispatch, getState, screenKey) => {
    dispatch(clearValidateReferralAllFail());
    const response = await dispatch({ screenKey, ...request });
    if (response) return { is: 'answered', data: response.data };
    const { status, message = '' } = getState().zelra.validateReferralAllError ?? {};
    if (!status) return { is: 'unchecked', reason: 'No Internet Connection' };
    if (status === 429) return { is: 'rateLimited', reason: message };
    return isRefusal(status) ? { is: 'invalid' } : { is: 'unchecked', reason: message };
  };
