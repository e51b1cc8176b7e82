/*
 * Keeps a gateway session open for a set of plugins and opens another when it fails. An attempt
 * runs an optional preattach step, then creates the session, and on success hands that to the
 * registered plugins. The preattach step, the session and the wait before a rebuild belong to the
 * attempt's scope, so that moving on to the next attempt ends them together. Plugins stay
 * registered through a rebuild, but a disconnect drops them. Callers share connections by name
 * through the factory at the end.
 */
import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { byName } from '@kovani/class-player/utils/byName';
import { Scope } from '@kovani/class-player/utils/Scope';
import { GatewaySession, type SessionOptions } from './gateway/GatewaySession';
import type { SendEvent } from './mediaEvents';
import type { ConnectionPlugin, Preattach } from './plugins/pluginTypes';
import { createScope } from './timers';

export const JanusConnectionNames = byName('EDUCATOR_SERVER', 'OPENHOUSE_STAGE', 'OPENHOUSE_AUDIENCE');

type ConnectionName = keyof typeof JanusConnectionNames;
type ConnectionState = 'NOT_STARTED' | 'CONNECTING' | 'CONNECTED' | 'DISCONNECTED' | 'FAILED';

const REBUILD_DELAY_MS = 1000;
const ERRORS_UNTIL_TIMEOUT = 8;

type Handlers = 'success' | 'error' | 'destroyed';

interface ConnectionOptions extends Omit<SessionOptions, Handlers>, Partial<Pick<SessionOptions, Handlers>> {
  readonly preattach?: Preattach;
  onStateChange?(state: ConnectionState): void;
  /** Called after every eighth session error in a row; the connection keeps trying. */
  onTimeout?(): void;
}

/** A gateway session with its plugins, which are rebuilt together after errors. */
export class JanusConnection {
  readonly #plugins = new Map<string, ConnectionPlugin>();
  #attempt = new Scope();
  #session: GatewaySession | undefined;
  #state: ConnectionState = 'NOT_STARTED';
  #retryCount = 0;
  #startTime = Date.now();

  constructor(
    readonly id: ConnectionName,
    private readonly options: ConnectionOptions,
  ) {}

  get state(): ConnectionState {
    return this.#state;
  }

  get plugins(): ReadonlyMap<string, ConnectionPlugin> {
    return this.#plugins;
  }

  /** Does nothing while connected or connecting. */
  connect(): void {
    if (this.#state !== 'CONNECTING' && this.#state !== 'CONNECTED') this.#open();
  }

  addPlugin(plugin: ConnectionPlugin): void {
    // Another plugin under the same id is disconnected before it is replaced. The same object
    // added again isn't, though it is attached once more if a session is up.
    if (this.#plugins.get(plugin.id) !== plugin) this.removePlugin(plugin.id);
    this.#plugins.set(plugin.id, plugin);
    // Without a session the plugin waits in the map until a success attaches it.
    if (this.#session) plugin.attach(this.#session);
  }

  removePlugin(id: string): void {
    this.#plugins.get(id)?.disconnect('external disconnect');
    this.#plugins.delete(id);
  }

  disconnect(reason = ''): void {
    if (this.#state === 'DISCONNECTED') return;
    // Set before anything else, so that a handler which calls disconnect again returns at once.
    this.#setState('DISCONNECTED');
    this.#sendEvent('JANUS_DISCONNECT', { reason });
    this.#retryCount = 0;
    this.disconnectPlugins();
    this.#plugins.clear();
    this.#nextAttempt();
  }

  #nextAttempt(): Scope {
    this.#attempt.dispose();
    this.#session = undefined;
    this.#attempt = createScope(this.options.runInBackground);
    return this.#attempt;
  }

  #open(): void {
    const attempt = this.#nextAttempt();
    this.#setState('CONNECTING');
    const { preattach = (done) => void done() } = this.options;
    // The preattach step may finish after its attempt was replaced, and a session created then
    // would have no live scope to end it. The default step calls done immediately.
    const cancel = preattach(() => !attempt.isDisposed && this.#createJanusInstance(attempt));
    if (cancel) attempt.add(cancel);
  }

  #createJanusInstance(attempt: Scope): void {
    const { success, error, destroyed, onTimeout } = this.options;
    this.#startTime = Date.now();
    const session = new GatewaySession({
      ...this.options,
      // These three handlers override the caller's from the spread above, and call them last, once
      // the connection has done its own work.
      success: () => {
        this.#retryCount = 0;
        this.#session = session;
        this.#sendEvent('JANUS_CONNECTION_SUCCESS');
        this.#setState('CONNECTED');
        this.attachPlugins();
        success?.();
      },
      error: (reason) => {
        // Counts 1 to 7 and wraps to 0 at the eighth error, which is when onTimeout runs. A
        // success sets it back to 0, so errors count only while no session succeeds between them.
        this.#retryCount = (this.#retryCount + 1) % ERRORS_UNTIL_TIMEOUT;
        if (this.#retryCount === 0) onTimeout?.();
        this.#sendEvent('JANUS_CONNECTION_ERROR', { reason });
        // A late error from a replaced attempt is still counted and reported, but must not tear
        // down the attempt that followed it.
        if (!attempt.isDisposed) this.#rebuild(`Error: ${reason}`);
        error?.(reason);
      },
      destroyed: () => {
        this.#sendEvent('JANUS_CONNECTION_DESTROYED');
        this.#rebuild('destroyed');
        destroyed?.();
      },
    });
    attempt.add(() => session.destroy());
  }

  #rebuild(reason: string): void {
    // Disposing the old attempt destroys its session before the wait begins. The timer belongs to
    // the new scope, so a disconnect during that second cancels the reopening.
    this.#nextAttempt().after(REBUILD_DELAY_MS, () => this.#open());
    this.#setState('FAILED');
    this.#sendEvent('JANUS_RECONNECT', { reason });
    // A state listener may have called disconnect on FAILED, and that must stand. Otherwise the
    // wait counts as CONNECTING, which makes connect do nothing meanwhile.
    if (this.#state === 'FAILED') this.#setState('CONNECTING');
    this.disconnectPlugins();
  }

  attachPlugins(): void {
    const session = this.#session;
    if (session) for (const plugin of this.#plugins.values()) plugin.attach(session);
  }

  disconnectPlugins(): void {
    for (const plugin of this.#plugins.values()) plugin.disconnect('disconnect from janus');
  }

  #setState(state: ConnectionState): void {
    this.#state = state;
    this.options.onStateChange?.(state);
  }

  readonly #sendEvent: SendEvent = (name, data) =>
    EventSender.sendData(
      name,
      { janusConnectionId: this.id, server: this.options.server, ...data },
      { [MeasureFields.Measure1]: Date.now() - this.#startTime },
    );
}

const janusConnections = new Map<ConnectionName, JanusConnection>();

function getOrCreate(name: ConnectionName): JanusConnection | undefined;
function getOrCreate(name: ConnectionName, options: ConnectionOptions): JanusConnection;
function getOrCreate(name: ConnectionName, options?: ConnectionOptions) {
  // Options count only for the call that creates the connection; for an existing name they are
  // ignored.
  if (options && !janusConnections.has(name)) janusConnections.set(name, new JanusConnection(name, options));
  return janusConnections.get(name);
}

/** The app's named connections, at most one for each name. */
export const JanusConnectionFactory = {
  getOrCreate,

  destroy(name: ConnectionName): void {
    const connection = janusConnections.get(name);
    // Removed before it is disconnected, so that a handler asking for the name during the teardown
    // doesn't get the ending connection.
    janusConnections.delete(name);
    connection?.disconnect('Factory disconnect');
  },

  destroyAll(): void {
    // Loops over a copy of the names, so one that a handler registers again during its teardown
    // isn't visited a second time.
    for (const name of [...janusConnections.keys()]) JanusConnectionFactory.destroy(name);
  },
};
