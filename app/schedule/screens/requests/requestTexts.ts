import { t } from "../../../core/translator";
import { REQUEST_TYPE, type RequestType } from "../../enums";
import type { FormattedShift } from "../../model/records";

interface RequestTexts {
  readonly title: string;
  /** Says what is not settled yet, such as that the person still has to work the shift. */
  readonly notice: string;
  /** Shown once the request is sent. */
  readonly done: string;
}

export const getTradeNotice = (): string =>
  t("You're still expected to work your shift unless a Schedule Manager approves the trade.");

const TEXTS: Readonly<Record<RequestType, () => RequestTexts>> = {
  [REQUEST_TYPE.DROP]: () => ({
    title: t("Drop shift"),
    notice: t("It stays your shift until somebody takes it and a Schedule Manager approves."),
    done: t("Drop request submitted."),
  }),
  [REQUEST_TYPE.TRADE]: () => ({
    title: t("Trade shifts"),
    notice: getTradeNotice(),
    done: t("Trade request submitted."),
  }),
  [REQUEST_TYPE.PICKUP]: () => ({
    title: t("Pick up shift"),
    notice: t("It's your shift once a Schedule Manager approves."),
    done: t("Pickup request submitted."),
  }),
};
export const getRequestTexts = (type: RequestType): RequestTexts => TEXTS[type]();

/** A title for the coworker's shift, which may also be open or not chosen yet. */
export const getCoworkerShiftTitle = (
  coworkerShift: Pick<FormattedShift, "person"> | null | undefined,
): string => {
  if (!coworkerShift) return t("Coworker's shift");
  const coworkerFirstName = coworkerShift.person?.firstName;
  return coworkerFirstName ? t("%{coworkerFirstName}'s shift", { coworkerFirstName }) : t("Open shift");
};
