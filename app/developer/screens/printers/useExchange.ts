import { useState } from "react";
import { pause } from "../../../core/async/pause";
import { logLabels } from "../../../core/logging";
import { getErrorMessage } from "../../../core/text/errorMessage";
import { getReply } from "../../../printers/diagnostics/texts";
import { usePrinterCommand } from "../../../printers/usePrinterCommand";

/** Milliseconds. A printer is tried on each of its ways, behind all that waits for it already. */
const LONGEST_ANSWER = 60_000;

/** What came of a command. */
interface Outcome {
  readonly answer?: string;
  /** In words. */
  readonly error?: string;
}

const untilLate = async (): Promise<never> => {
  await pause(LONGEST_ANSWER);
  throw new Error("The printer has not answered within a minute. The command may still reach it.");
};

/** Says something to a printer, whatever state that is in, and hears what it answers. */
export const useExchange = (serial: string) => {
  const { sendCommandAsync, synchronizePrinterStatus } = usePrinterCommand();
  const [isWaiting, setIsWaiting] = useState(false);
  const [outcome, setOutcome] = useState<Outcome>({});
  const say = async (command: string): Promise<Outcome> => {
    const answer = sendCommandAsync(
      serial,
      command,
      // The error of the send as a whole comes last, and says most.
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
    // Not the command itself, which may hold a password.
    logLabels("PRINTER_COMMAND_TYPED", { printer: { serial } });
    setOutcome({});
    setIsWaiting(true);
    setOutcome(await say(command));
    setIsWaiting(false);
    // It may be paused now, or not any more.
    synchronizePrinterStatus(serial);
  };
  return { send, isWaiting, ...outcome };
};
