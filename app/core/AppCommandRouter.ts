import { logGeneral } from "./logging";

/** What something outside the screens asks the application to do. */
export interface AppCommand {
  readonly namespace: string;
  readonly action?: string;
  readonly data?: Readonly<Record<string, unknown>>;
}

type Handler = (command: AppCommand) => Promise<unknown>;

const namespaces = new Map<string, Handler>();

/** Hands each command to the area that has registered its namespace. */
export const AppCommandRouter = {
  registerNamespace: (name: string, handler: Handler): void => void namespaces.set(name, handler),

  /** Resolves when the command has been carried out. Gives nothing where no area knows the namespace. */
  executeCommand(command: AppCommand): Promise<unknown> | undefined {
    logGeneral("EXECUTING_APP_COMMAND", { json: JSON.stringify(command) });
    return namespaces.get(command.namespace)?.(command);
  },
};
