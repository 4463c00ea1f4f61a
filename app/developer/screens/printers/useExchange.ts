import { useState } from "react";
import { pause } from "../../../core/async/pause";
import { logLabels } from "../../../core/logging";
import { getErrorMessage } from "../../../core/text/errorMessage";
import { getReply } from "../../../printers/diagnostics/texts";
import { usePrinterCommand } from "../../../printers/usePrinterCommand";

/** Milliseconds. The command waits behind all others for the printer, and is then tried on each of its interfaces. */
const LONGEST_ANSWER = 60_000;

/** The result of a command. */
interface Outcome {
  readonly answer?: string;
  /** The error as text. */
  readonly error?: string;
}

const untilLate = async (): Promise<never> => {
  await pause(LONGEST_ANSWER);
  throw new Error("The printer has not answered within a minute. The command may still reach it.");
};

/** Sends a command to a printer, whatever its status, and waits for the answer. */
export const useExchange = (serial: string) => {
  const { sendCommandAsync, synchronizePrinterStatus } = usePrinterCommand();
  const [isWaiting, setIsWaiting] = useState(false);
  const [outcome, setOutcome] = useState<Outcome>({});
  const say = async (command: string): Promise<Outcome> => {
    const answer = sendCommandAsync(
      serial,
      command,
      // There is an error for each interface. That of the whole send comes last and says most.
      (resolve, reject) =>
        ({ event }) => {
          if (event.name === "sendError") reject(event.error);
          else if (event.name === "sendCompleted" && !event.error) resolve(event);
        },
      { force: true },
    );
    try {
      return { answer: getReply(await Promise.race([answer, untilLate()])) };
    } catch (error) {
      return { error: getErrorMessage(error) || "The printer could not be reached." };
    }
  };
  const send = async (command: string): Promise<void> => {
    // Leaves out the command, which may hold a password.
    logLabels("PRINTER_COMMAND_TYPED", { printer: { serial } });
    setOutcome({});
    setIsWaiting(true);
    setOutcome(await say(command));
    setIsWaiting(false);
    // The command may have paused the printer, or changed its status in another way.
    synchronizePrinterStatus(serial);
  };
  return { send, isWaiting, ...outcome };
};
