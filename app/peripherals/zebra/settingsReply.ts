import { isRecord, type JsonRecord } from "../../core/records/json";
import { ErrorCode } from "../errors/ErrorCode";
import { ZebraErrors } from "../errors/groups";
import { hexArrayToString } from "../hexText";
import { withoutNul } from "./framing";

/** Reads the answer to a question for several settings: their values by name. */
export const sendParser = (pieces: readonly string[]): JsonRecord => {
  try {
    const settings: unknown = JSON.parse(withoutNul(hexArrayToString(pieces)));
    if (isRecord(settings)) return settings;
  } catch {
    // The error below tells of it.
  }
  throw new ErrorCode(ZebraErrors.CODES.DETAILS_PARSE);
};
