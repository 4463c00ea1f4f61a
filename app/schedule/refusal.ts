import SnackbarManager from "../components/snackbar/SnackbarManager";
import { t } from "../core/translator";
import { orUnknown } from "../graphql/client/orUnknown";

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
} as const;
type Known = keyof typeof KNOWN;

const GONE = /^(.+) no longer works here\.$/;
const DECIDED = /^(.+) has already (approved|denied) this request\.$/;

/** The reason in the person's language, where the application knows it. */
const translateRefusal = (message: string): string => {
  if (message === "UNAUTHORIZED") return t("You do not have permission to do that.");
  const [, gone] = GONE.exec(message) ?? [];
  if (gone !== undefined) return t("%{name} no longer works here.", { name: gone });
  const [, name = "", decision] = DECIDED.exec(message) ?? [];
  if (decision === "approved") return t("%{name} has already approved this request.", { name });
  if (decision === "denied") return t("%{name} has already denied this request.", { name });
  const known = (Object.keys(KNOWN) as Known[]).find((key) => KNOWN[key] === message);
  return known ? t(KNOWN[known]) : message;
};

/** The server's reason against a request, such as that somebody else was first; `unknown` where it has given none. */
export const getRefusalOr =
  (unknown: string) =>
  ({ message }: Pick<Error, "message">): string =>
    message === t("Server error") ? unknown : translateRefusal(message);

/** The same where `unknown` names the server, which has made no error when the line was lost. */
export const explainFailure = (unknown: string) => {
  const explain = orUnknown(
    getRefusalOr(unknown),
    t("There was no answer. Please check the connection and try again."),
  );
  return (error: Error): string | null => {
    if (error.message !== KNOWN.changed) return explain(error);
    // Without "Try again", which would send once more what was on screen before.
    SnackbarManager.show(t(KNOWN.changed), { duration: SnackbarManager.LONG });
    return null;
  };
};
