import { MetricsClient } from '@kovani/platform/telemetry/MetricsClient';

/** The metrics that the app itself sends to the event server; classes send their own. */
export const MetricName = { PPT_DOWNLOAD: 'PPT_DOWNLOAD' } as const;

export const eventServerClient = new MetricsClient<keyof typeof MetricName>();
