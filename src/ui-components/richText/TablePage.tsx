import { parseJson, readNumber, readOptionalText, readRecord, readRecords } from '@kovani/platform/read';
import { WebView } from 'react-native-webview';
import type { TableMeasures, TablePageProps } from './writeTablePage';

/** A web view that blocks the page's scripts; only our injected script, which measures the table, runs. */
export function TablePage({ html, onMeasure }: TablePageProps) {
  return (
    <WebView
      source={{ html }}
      originWhitelist={ANY}
      onShouldStartLoadWithRequest={({ url }) => url === 'about:blank'}
      injectedJavaScript={MEASURE}
      onMessage={({ nativeEvent }) => onMeasure(readMeasures(nativeEvent.data))}
      scrollEnabled={false}
      scalesPageToFit={false}
      setBuiltInZoomControls={false}
      textZoom={100}
      thirdPartyCookiesEnabled={false}
      style={TRANSPARENT}
    />
  );
}

/** URLs outside the whitelist would open in the system browser, so match all and reject them here. */
const ANY = ['*'];

const TRANSPARENT = { backgroundColor: 'transparent' };

const MEASURE = `
  const { body } = document;
  const measure = () => {
    const spots = [...body.querySelectorAll('[data-link],img:not([data-formula])')].map((element) => {
      const { left, top, width, height } = element.getBoundingClientRect();
      return { left, top, width, height, link: element.dataset.link, picture: element.getAttribute('src') };
    });
    const measures = { width: body.scrollWidth, height: body.offsetHeight, spots };
    window.ReactNativeWebView.postMessage(JSON.stringify(measures));
  };
  new ResizeObserver(measure).observe(body);
`;

function readMeasures(message: string): TableMeasures {
  const page = readRecord(parseJson(message));
  return {
    width: readNumber(page.width),
    height: readNumber(page.height),
    spots: readRecords(page.spots).map((spot) => ({
      left: readNumber(spot.left),
      top: readNumber(spot.top),
      width: readNumber(spot.width),
      height: readNumber(spot.height),
      picture: readOptionalText(spot.picture),
      link: readOptionalText(spot.link),
    })),
  };
}
