import { useEffect, useRef } from 'react';
import type { TableMeasures, TablePageProps } from './writeTablePage';

/** A sandboxed iframe: no scripts run in it, and the parent measures it. */
export function TablePage({ html, onMeasure }: TablePageProps) {
  const observer = useRef<ResizeObserver>(undefined);
  useEffect(() => () => observer.current?.disconnect(), []);
  return (
    <iframe
      title="Table"
      srcDoc={html}
      sandbox="allow-same-origin"
      tabIndex={-1}
      onLoad={({ currentTarget }) => {
        const body = currentTarget.contentDocument?.body;
        if (!body) return;
        observer.current?.disconnect();
        observer.current = new ResizeObserver(() => onMeasure(measure(body)));
        observer.current.observe(body);
      }}
      style={{ border: 0, width: '100%', height: '100%', colorScheme: 'normal' }}
    />
  );
}

function measure(body: HTMLElement): TableMeasures {
  const found = body.querySelectorAll<HTMLElement>('[data-link],img:not([data-formula])');
  const spots = [...found].map((element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    const picture = element.getAttribute('src') ?? undefined;
    return { left, top, width, height, link: element.dataset.link, picture };
  });
  return { width: body.scrollWidth, height: body.offsetHeight, spots };
}
