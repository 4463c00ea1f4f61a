import { t } from "../../core/translator";
import { orUnknown } from "./orUnknown";
import { UNAUTHORIZED } from "./readAnswer";
import type { WithoutRetry } from "./useSave";

/** Reasons in the server's own words, by which the application recognises them. The server speaks English alone. */
const KNOWN = {
  changed: "This request has changed since you opened it.",
  gone: "This request is not there any more.",
  withdrawn: "This request was withdrawn.",
  ownRequest: "Another manager decides on your own request.",
  noAnswer: "The coworker has not agreed yet.",
  rejected: "The coworker has said no.",
  shiftBegun: "This shift has already begun.",
  shiftGone: "This shift is no longer on the schedule.",
  shiftTaken: "This shift is no longer open.",
  shiftInTrade: "This shift is part of a trade.",
  otherTrade: "There is another request for one of the shifts.",
  tradeChanged: "The shifts have changed since this trade was asked for.",
  tradeOver: "You can no longer accept this trade.",
  availabilityGone: "This availability was withdrawn.",
  scheduleGone: "There is no such schedule any more",
  noTimeOff: "Time off is not possible there at that time.",
  busy: "You already work at that time.",
  withoutRole: "You don't have the role of this shift.",
} as const;

const NAME = "%{name}";
/** Reasons that begin with somebody's first name. */
const ABOUT_SOMEBODY = {
  approved: "%{name} has already approved this request.",
  denied: "%{name} has already denied this request.",
  gone: "%{name} no longer works here.",
  busy: "%{name} already works at that time.",
  withoutRole: "%{name} doesn't have the role of the shift.",
} as const;

const keysOf = <Key extends string>(texts: Readonly<Record<Key, string>>) => Object.keys(texts) as Key[];

/** The reason in the person's language, where the application knows it. */
const translateRefusal = (message: string): string | undefined => {
  if (message === UNAUTHORIZED) return t("You do not have permission to do that.");
  if (message === "This shift is not yours.") return t("This shift is not in your schedule any more.");
  if (message === "The sensor is not active") return t("This sensor is no longer here.");
  const known = keysOf(KNOWN).find((key) => KNOWN[key] === message);
  if (known) return t(KNOWN[known]);
  const about = keysOf(ABOUT_SOMEBODY).find((key) =>
    message.endsWith(ABOUT_SOMEBODY[key].slice(NAME.length)),
  );
  if (!about) return undefined;
  const name = message.slice(0, NAME.length - ABOUT_SOMEBODY[about].length);
  return t(ABOUT_SOMEBODY[about], { name });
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
    return message === KNOWN.noAnswer ? reason : { withoutRetry: reason };
  };

/** Whether the server has refused to write over what another device has changed. */
export const isOutdated = ({ message }: Pick<Error, "message">): boolean => message === KNOWN.changed;

/** The text for what the server has refused, or that the line was lost. */
export const orNoAnswer = (text: Parameters<typeof orUnknown>[0]) =>
  orUnknown(text, t("There was no answer. Please check the connection and try again."));

/** Why a request or an answer to one failed; `unknown` where the server has given no reason. */
export const explainFailure = (unknown: string) => orNoAnswer(getRefusalOr(unknown));
