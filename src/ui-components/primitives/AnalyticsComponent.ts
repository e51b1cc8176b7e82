import { Component } from 'react';

interface AnalyticsData {
  readonly key: string;
  readonly 'Component Name': string;
  readonly 'Action Name'?: string;
}

/** Calls `initialzeAnalyticsData` in a microtask, after the subclass has been fully constructed. */
export abstract class AnalyticsComponent<Props = object, State = object> extends Component<Props, State> {
  analyticsData?: AnalyticsData;

  initialzeAnalyticsData?(): void;

  constructor(props: Props) {
    super(props);
    Promise.resolve().then(() => this.initialzeAnalyticsData?.());
  }
}
