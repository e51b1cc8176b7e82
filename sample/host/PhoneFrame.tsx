import { cloneElement, type ReactElement, useEffect, useSyncExternalStore } from 'react';
import { createPortal } from 'react-dom';
import { leavePage, type NativePage, openLayer, phone } from './phoneState';

/** Stands around the layer: starts it anew, shows what is there without it, and puts host pages over it. */
export function PhoneFrame({ children }: { readonly children: ReactElement }) {
  const { isLayerOpen, run, changes, page } = useSyncExternalStore(phone.subscribe, phone.current);
  return (
    <>
      {isLayerOpen ? cloneElement(children, { key: run, ...changes }) : <ClosedApp />}
      {page && <Page page={page} />}
    </>
  );
}

function ClosedApp() {
  return (
    <div style={{ ...PAGE_STYLE, alignItems: 'center', justifyContent: 'center' }}>
      <p>The app is closed.</p>
      <button type="button" style={BUTTON_STYLE} onClick={() => openLayer({})}>
        Open the app
      </button>
    </div>
  );
}

function Page({ page }: { readonly page: NativePage }) {
  useEffect(() => {
    // The back key belongs to the page in front.
    const onKey = (event: KeyboardEvent) => {
      if (event.key !== 'Escape') return;
      event.stopImmediatePropagation();
      leavePage();
    };
    document.addEventListener('keydown', onKey, true);
    return () => document.removeEventListener('keydown', onKey, true);
  }, []);

  const { finish } = page;
  return createPortal(
    <section aria-label={`Host page ${page.name}`} style={PAGE_STYLE}>
      <p style={{ margin: 0, opacity: 0.6 }}>A page of the host app</p>
      <h1 style={{ margin: '4px 0 12px', fontSize: 20, overflowWrap: 'anywhere' }}>{page.name}</h1>
      <pre style={{ flex: 1, margin: 0, overflow: 'auto', whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' }}>
        {page.details.map((detail) => JSON.stringify(detail, null, 2)).join('\n')}
      </pre>
      <div style={{ display: 'flex', gap: 12, justifyContent: 'flex-end' }}>
        <button type="button" style={BUTTON_STYLE} onClick={leavePage}>
          Back
        </button>
        {finish && (
          <button
            type="button"
            style={BUTTON_STYLE}
            onClick={() => {
              finish();
              leavePage();
            }}
          >
            Done
          </button>
        )}
      </div>
    </section>,
    document.body,
  );
}

const PAGE_STYLE = {
  position: 'fixed',
  inset: 0,
  zIndex: 9999,
  display: 'flex',
  flexDirection: 'column',
  boxSizing: 'border-box',
  padding: 16,
  background: '#f4f1ea',
  color: '#2b2b2b',
  font: '14px/20px sans-serif',
} as const;

const BUTTON_STYLE = {
  minHeight: 44,
  minWidth: 88,
  border: '1px solid #8a8578',
  borderRadius: 8,
  background: '#ffffff',
  color: 'inherit',
  font: 'inherit',
} as const;
