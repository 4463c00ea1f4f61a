import { logLabels } from "../../../core/logging";
import { tellNothingPrinted } from "../../printing/explainRefusals";
import { LoginRefused } from "../../printing/LoginRefused";

/** Tells people that a press on a label has failed. Otherwise it would look as if it had not been noticed. */
export const tellFailedPress =
  (event: string) =>
  (error: unknown): void => {
    if (error instanceof LoginRefused) return;
    logLabels.error(event, error);
    tellNothingPrinted();
  };
