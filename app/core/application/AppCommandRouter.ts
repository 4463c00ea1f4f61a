import { logGeneral, onError } from "../logging";
import { dispatchAction, getState, takeAction } from "../store/bridge";

/** Something that a link, a notification or the server asks the application to do. */
export interface AppCommand {
  readonly namespace: string;
  readonly action?: string;
  readonly data?: Readonly<Record<string, unknown>>;
}

/** What areas need to carry out commands. */
const actions = {
  navigateTo: (path: string): void => AppCommandRouter.navigateTo(path),
  dispatchAction,
  getState,
  takeAction,
};
type CommandActions = typeof actions;

/** How an area carries out its commands. */
export type CommandHandler = (command: AppCommand, tools: CommandActions) => Promise<unknown>;

const namespaces = new Map<string, CommandHandler>();
let queue: AppCommand[] = [];
let hasStarted = false;
let firstPath: string | null = null;
let open: (path: string) => void = () => {};

/**
 * Hands each command to the area that has registered its namespace. Until the application has started, it keeps where a
 * command wants to go: that becomes the first route.
 */
export const AppCommandRouter = {
  registerNamespace: (name: string, handler: CommandHandler): void => void namespaces.set(name, handler),

  /** The routes belong to the screens; whoever starts them names the way in here. */
  connectNavigation(navigate: (path: string) => void): void {
    open = navigate;
  },

  /** Resolves when the command has been carried out. Gives nothing where no area knows the namespace. */
  executeCommand(command: AppCommand): Promise<unknown> | undefined {
    logGeneral("EXECUTING_APP_COMMAND", { json: JSON.stringify(command) });
    if (!command.namespace) return Promise.reject();
    return namespaces.get(command.namespace)?.(command, actions);
  },

  /** For commands that need the location's data. */
  async executeCommandAfterStartup(command: AppCommand): Promise<unknown> {
    if (hasStarted) return AppCommandRouter.executeCommand(command);
    queue.push(command);
    return undefined;
  },

  /** Whether somebody waits for one certain thing, such as a list that a notification speaks of. */
  isAwaited: (): boolean => queue.some(({ data = {} }) => Object.keys(data).length > 0),

  /** Carries out what has waited, in order, and gives the path that was asked for last. */
  async completeStartup(): Promise<string | null> {
    for (let command = queue.shift(); command; command = queue.shift()) {
      try {
        await AppCommandRouter.executeCommand(command);
      } catch (error) {
        // Goes on after a failure, or one command would keep the application from starting.
        onError("QUEUED_APP_COMMAND_FAILED", error, { json: JSON.stringify(command) });
      }
    }
    const path = firstPath;
    firstPath = null;
    hasStarted = true;
    return path;
  },

  navigateTo(path: string): void {
    if (!hasStarted) {
      firstPath = path;
      return;
    }
    logGeneral("APP_COMMAND_NAVIGATED", { path });
    open(path);
  },

  reset(): void {
    namespaces.clear();
    queue = [];
    hasStarted = false;
    firstPath = null;
  },
};
