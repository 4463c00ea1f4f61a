import type { CommandHandler } from "../../core/application/AppCommandRouter";
import { logLabels } from "../../core/logging";
import { executePrintCommand } from "./executePrintCommand";

/** Carries out requests of other devices to print labels here. */
export const onCommand: CommandHandler = async (command, actions) => {
  logLabels("LABELS_HANDLE_APP_COMMAND", { json: JSON.stringify(command) });
  return command.action === "print" ? executePrintCommand(command.data ?? {}, actions) : undefined;
};
