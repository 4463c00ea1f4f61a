import {
  readAboutSomebody,
  REFUSALS,
  REFUSALS_ABOUT_SOMEBODY,
  SENSOR_NOT_ACTIVE,
  SHIFT_NOT_OWN,
} from "../../core/refusals";
import { t } from "../../core/translator";
import { orUnknown } from "./orUnknown";
import { UNAUTHORIZED } from "./readAnswer";
import type { WithoutRetry } from "./useSave";

const reasons = Object.keys(REFUSALS) as (keyof typeof REFUSALS)[];

/** The reason in the person's language, where the application knows it. */
const translateRefusal = (message: string): string | undefined => {
  if (message === UNAUTHORIZED) return t("You do not have permission to do that.");
  if (message === SHIFT_NOT_OWN) return t("This shift is not in your schedule any more.");
  if (message === SENSOR_NOT_ACTIVE) return t("This sensor is no longer here.");
  const known = reasons.find((reason) => REFUSALS[reason] === message);
  if (known) return t(REFUSALS[known]);
  const about = readAboutSomebody(message);
  return about && t(REFUSALS_ABOUT_SOMEBODY[about.reason], { name: about.name });
};

/**
 * The server's reason against a request, such as that somebody else was first; `unknown` where it has given none. A
 * reason that the application knows would be the same at another try.
 */
const getRefusalOr =
  (unknown: string) =>
  ({ message }: Pick<Error, "message">): string | WithoutRetry => {
    if (message === t("Server error")) return unknown;
    const reason = translateRefusal(message);
    if (reason === undefined) return message;
    // The coworker may agree at any moment.
    return message === REFUSALS.noAnswer ? reason : { withoutRetry: reason };
  };

/** Whether the server has refused to write over what another device has changed. */
export const isOutdated = ({ message }: Pick<Error, "message">): boolean => message === REFUSALS.changed;

/** The text for what the server has refused, or that the line was lost. */
export const orNoAnswer = (text: Parameters<typeof orUnknown>[0]) =>
  orUnknown(text, t("There was no answer. Please check the connection and try again."));

/** Why a request or an answer to one failed; `unknown` where the server has given no reason. */
export const explainFailure = (unknown: string) => orNoAnswer(getRefusalOr(unknown));
