import type { ErrorVars } from "./defineErrorGroup";
import {
  BLEErrors,
  BTErrors,
  CoreErrors,
  InterfaceErrors,
  USBErrors,
  WiFiErrors,
  ZebraErrors,
} from "./groups";

const groups = [BTErrors, BLEErrors, CoreErrors, USBErrors, WiFiErrors, ZebraErrors, InterfaceErrors];
const messages = new Map(groups.flatMap(({ MESSAGES }) => Object.entries(MESSAGES)));

const codeToMessage = (code: string, vars: ErrorVars): string | undefined =>
  messages.get(code)?.(vars as Readonly<Record<string, string>>);

/** The class of all errors about devices. Compare `code` with the `CODES` of a group. */
export class ErrorCode extends Error {
  override readonly name = "ErrorCode";
  constructor(
    readonly code: string,
    readonly vars: ErrorVars = {},
  ) {
    super(codeToMessage(code, vars) ?? "");
  }
}
