import type { AppTheme, IconName } from "../../components";
import { t } from "../../core/translator";
import { ShiftStatus } from "../enums";
import type { FormattedShift } from "../model/records";
import { isPerson } from "../model/shiftStatus";

type Color = keyof AppTheme["colors"];

/** Colours mean the same on every card: blue is one's own, green can be taken, orange is undecided, grey is over. */
const TONES = {
  plain: { border: "divider", background: "surface", text: "text" },
  own: { border: "primary", background: "blue50", text: "primary" },
  open: { border: "green600", background: "surface", text: "secondary" },
  undecided: { border: "orange600", background: "surface", text: "orange700" },
  over: { border: "transparent", background: "gray100", text: "textMuted" },
} as const satisfies Record<string, Record<"border" | "background" | "text", Color>>;

interface ShiftLook {
  readonly tone: keyof typeof TONES;
  /** The icon in the card's corner. */
  readonly iconName?: IconName;
  /** What the person has to know of the shift, in a few words. */
  readonly getText?: (shift: FormattedShift) => string;
}

/** The first name of the person with whom the shift is traded. */
export const getCoworkerName = ({ coworkerFirstName }: Pick<FormattedShift, "coworkerFirstName">): string =>
  coworkerFirstName || t("a coworker");

/** Says that whoever has the shift was deleted, so that nobody will come. */
export const explainGone = ({ person }: Pick<FormattedShift, "person">): string | undefined =>
  person?.isActive === false
    ? t("%{name} no longer works here.", { name: person.firstName ?? "" })
    : undefined;

/** The text of the coworker's shift in a trade. Whichever of the two asked for it has agreed already. */
const describeGhost = (shift: FormattedShift): string => {
  const { swapRequest, person } = shift;
  if (swapRequest?.tradeAccepted) return t("Yours once a manager agrees");
  return isPerson(swapRequest?.originalShiftOwner, person?.id)
    ? t("Yours if you and a manager agree")
    : t("Yours if %{name} and a manager agree", { name: getCoworkerName(shift) });
};

const LOOKS: Readonly<Record<ShiftStatus, ShiftLook>> = {
  [ShiftStatus.Scheduled]: { tone: "plain" },
  [ShiftStatus.Finished]: { tone: "over", getText: () => t("Finished") },
  [ShiftStatus.Mine]: { tone: "own", getText: () => t("Your shift") },
  [ShiftStatus.Disabled]: { tone: "over", getText: () => t("Can't be chosen") },
  [ShiftStatus.DisabledMine]: { tone: "over", getText: () => t("Can't be chosen") },
  [ShiftStatus.AvailablePickup]: {
    tone: "open",
    iconName: "plus",
    getText: () => t("You can pick it up"),
  },
  [ShiftStatus.PickupPending]: {
    tone: "undecided",
    iconName: "clock",
    getText: () => t("Requested. Yours once a manager agrees"),
  },
  // The shift stays with whoever has dropped it until somebody else takes it.
  [ShiftStatus.DropRequest]: {
    tone: "undecided",
    iconName: "sort-clock-ascending-outline",
    getText: () => t("Dropped. Yours until somebody takes it"),
  },
  [ShiftStatus.DropPending]: {
    tone: "undecided",
    iconName: "clock",
    getText: () => t("Dropped. Yours until a manager decides"),
  },
  [ShiftStatus.TradeRequest]: {
    tone: "undecided",
    iconName: "swap-horizontal",
    getText: (shift) => t("%{name} wants to trade. Answer needed", { name: getCoworkerName(shift) }),
  },
  [ShiftStatus.TradePending]: {
    tone: "undecided",
    iconName: "swap-horizontal",
    getText: (shift) =>
      shift.swapRequest?.tradeAccepted
        ? t("Trade with %{name}: waiting on manager", { name: getCoworkerName(shift) })
        : t("Trade with %{name}: no answer yet", { name: getCoworkerName(shift) }),
  },
  [ShiftStatus.GhostTrade]: {
    tone: "undecided",
    iconName: "swap-horizontal",
    getText: describeGhost,
  },
};

/** A shift whose owner is gone. It is undecided who works it. */
const LEFT_BEHIND: ShiftLook = { tone: "undecided", iconName: "alert" };

export const getShiftLook = (shift: FormattedShift, { colors }: AppTheme) => {
  const gone = shift.cardStatus === ShiftStatus.Scheduled ? explainGone(shift) : undefined;
  const { tone, iconName, getText } = gone === undefined ? LOOKS[shift.cardStatus] : LEFT_BEHIND;
  const { border, background, text } = TONES[tone];
  return {
    iconName,
    text: gone ?? getText?.(shift),
    isOver: tone === "over",
    /** The shift isn't the person's yet. */
    isDashed: shift.cardStatus === ShiftStatus.GhostTrade,
    borderColor: colors[border] as string,
    backgroundColor: colors[background] as string,
    textColor: colors[text] as string,
  };
};
