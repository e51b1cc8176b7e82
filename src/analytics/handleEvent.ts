import { isRecord } from '@kovani/platform/read';
import { reportProblem } from '@kovani/platform/telemetry/crashReporter';
import type { Middleware } from 'redux';
import { type EventReport, eventSchemaDispatcher } from './eventSchema';

export const HANDLE_EVENT = 'eventHandling/HANDLE_EVENT';

type ActionType = 'onclick';

/** The action that reports a UI interaction; it changes no state. */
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

/** Sends the events for reported interactions. Analytics errors must never reach the learner. */
export const eventHandlingMiddleware: Middleware = (store) => (next) => (action) => {
  const passed = next(action);
  if (!isReport(action)) return passed;
  try {
    eventSchemaDispatcher(action, store.getState());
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
 * Creates the `eventRedirection` callback for a screen's touchables: `readonly handleEvent =
 * eventReporter(this, 'GoalScreen')`. Pass `getState` if the host's event schema knows the screen's state by
 * other names.
 */
export const eventReporter =
  (screen: ReportingScreen, screenName: string, getState = () => screen.state) =>
  (uiKey: string, dataKey: string, actionType: ActionType, eventExtraData: unknown = null): void => {
    const { props } = screen;
    props.handleEvent(uiKey, dataKey, actionType, screenName, getState(), props, eventExtraData);
  };
