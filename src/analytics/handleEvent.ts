import { isRecord } from '@kovani/platform/read';
import { reportProblem } from '@kovani/platform/telemetry/crashReporter';
import type { Middleware } from 'redux';
import { type EventReport, eventSchemaDispatcher } from './eventSchema';

export const HANDLE_EVENT = 'eventHandling/HANDLE_EVENT';

type ActionType = 'onclick';

/** Reports that the learner used an element of a screen; the state stays as it is. */
export const handleEvent = (
  UIKey: string,
  dataKey: string,
  actionType: ActionType,
  screenName: string,
  screenState: unknown = null,
  centralState: unknown = null,
  eventExtraData: unknown = null,
) => ({
  type: HANDLE_EVENT,
  UIKey,
  dataKey,
  actionType,
  screenName,
  screenState,
  centralState,
  eventExtraData,
});

const isReport = (action: unknown): action is EventReport => isRecord(action) && action.type === HANDLE_EVENT;

/** Sends the events for what screens report. Whatever goes wrong there is no matter of the learner's. */
export const eventHandlingMiddleware: Middleware = () => (next) => (action) => {
  const passed = next(action);
  if (!isReport(action)) return passed;
  try {
    eventSchemaDispatcher(action);
  } catch (error) {
    reportProblem(error, { uiKey: action.UIKey, screenName: action.screenName });
  }
  return passed;
};

interface ReportingScreen {
  readonly props: { readonly handleEvent: (...report: Parameters<typeof handleEvent>) => unknown };
  readonly state: unknown;
}

/**
 * What a screen gives its touchables as `eventRedirection`:
 * `readonly handleEvent = eventReporter(this, 'GoalScreen')`
 */
export const eventReporter =
  (screen: ReportingScreen, screenName: string) =>
  (uiKey: string, dataKey: string, actionType: ActionType, eventExtraData: unknown = null): void => {
    const { props, state } = screen;
    props.handleEvent(uiKey, dataKey, actionType, screenName, state, props, eventExtraData);
  };
