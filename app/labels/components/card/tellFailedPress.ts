import { logLabels } from "../../../core/logging";
import { tellNothingPrinted } from "../../printing/explainRefusals";
import { LoginRefused } from "../../printing/LoginRefused";

/** A press on a label that came to nothing must not look like one that was not felt. */
export const tellFailedPress =
  (event: string) =>
  (error: unknown): void => {
    if (error instanceof LoginRefused) return;
    logLabels.error(event, error);
    tellNothingPrinted();
  };
