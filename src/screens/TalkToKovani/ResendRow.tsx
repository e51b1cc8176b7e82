/*
 * Counts down after a code request and then offers to send another code by text or by call. The
 * remaining time is derived from a clock reading, so a late tick can't make the wait longer. The
 * parent remounts this row for each new request, which restarts the count.
 */
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { useEffect, useState } from 'react';
import { OtpChannel } from './phoneRules';

/** The countdown starts here and ends at 1. */
const WAIT_SECONDS = 59;

interface Props {
  /** When a code was last requested, by `steadyNow`. */
  readonly requestedAt: number;
  readonly onSend: (channel: number) => void;
}

export function ResendRow({ requestedAt, onSend }: Props) {
  const { success } = useKvTheme().colors;
  const [now, setNow] = useState(steadyNow);
  // After 12.4 seconds, 12 whole seconds have passed and 47 remain. After 58 seconds the result is
  // 1 and the links appear. The lower bound of 0 keeps the count from exceeding 59 if the request
  // time is later than the clock reading.
  const seconds = WAIT_SECONDS - Math.max(0, Math.floor((now - requestedAt) / 1000));
  const isWaiting = seconds > 1;
  // Depends on isWaiting rather than on the seconds, so one interval serves the whole wait. It is
  // cleared when the links appear or the row unmounts.
  useEffect(() => {
    if (!isWaiting) return undefined;
    const tick = setInterval(() => setNow(steadyNow()), 1000);
    return () => clearInterval(tick);
  }, [isWaiting]);

  const link = (text: string, channel: number) => (
    <KvTouchable hitSlop={T.SPACING_XSMALL} onPress={() => onSend(channel)}>
      <P bold text={text} style={{ color: success }} />
    </KvTouchable>
  );
  if (isWaiting) return <P text={`Resend in 0:${seconds}`} />;
  return (
    <KvView style={ROW}>
      {link('Resend', OtpChannel.TEXT)}
      <P text="or" />
      {link('Call', OtpChannel.CALL)}
    </KvView>
  );
}

const ROW = { flexDirection: 'row', gap: T.SPACING_XSMALL } as const;
