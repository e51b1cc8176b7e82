import { externalActivationPath } from '@kovani/app/services/endpoints/payments';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { defineRequest, type RequestFailure } from '../defineRequest';
import { reducerOf } from '../sliceTools';

/** Activates a subscription that the learner obtained outside the app. */
export const activateExternalAppSubscription = defineRequest('external/EXTERNAL_APP_ACTIVATION', {
  url: (_activation: UnknownRecord) => externalActivationPath(),
  body: (activation) => activation,
  // The server may refuse a second activation. No read names what was activated.
  confirm: 'impossible',
  read: readRecord,
});

interface ExternalAppState {
  readonly activateExternalApp: UnknownRecord | null;
  readonly activatingExternalApp: boolean;
  readonly activationError: RequestFailure | null;
}

export const externalAppReducer = reducerOf<ExternalAppState>(
  { activateExternalApp: null, activatingExternalApp: false, activationError: null },
  activateExternalAppSubscription.on({
    request: (state) => ({ ...state, activatingExternalApp: true, activationError: null }),
    success: (state, _params, result) => ({
      ...state,
      activatingExternalApp: false,
      activateExternalApp: result,
    }),
    failure: (state, _params, activationError) => ({
      ...state,
      activatingExternalApp: false,
      activationError,
    }),
  }),
);
