import { useState } from "react";
import type { SUCCESS_MODAL_TYPES } from "../../core/constants";
import { nowInSeconds } from "../../core/time";
import type { PunchPhoto } from "../records/punches";
import type { PunchFlags } from "../rules/flags";
import type { PunchSettings, ScheduleShift } from "../rules/types";
import type { ClockPerson } from "./usePeople";

/** What is confirmed once a punch or a break is stored. */
export interface Success {
  readonly type: keyof typeof SUCCESS_MODAL_TYPES;
  /** Unix seconds. Of a missed punch the time that was entered. */
  readonly clockTimestamp: number;
  /** The name of its file. */
  readonly successPhoto?: string | null;
  readonly currentShift?: ScheduleShift | null;
  /** By whoever clocked, who can be signed in without it then. */
  readonly hasEnteredPin?: boolean;
  /** Of the punch. */
  readonly flags?: PunchFlags;
}

/** One of the pop-ups that follow each other after a tap on a person. */
type Popup =
  | { readonly kind: "timeClock" }
  | { readonly kind: "profilePicture" }
  | { readonly kind: "announce"; readonly clockInCallback: () => void }
  | {
      readonly kind: "overMaxShift";
      readonly clockOutCallback: () => Promise<unknown>;
      readonly clockOutTimestamp: number;
    }
  | { readonly kind: "forgotToClockX"; readonly clockPunchPhotos?: PunchPhoto }
  | { readonly kind: "forgotToBreak"; readonly breakPhotos?: PunchPhoto }
  | ({ readonly kind: "success" } & Success);

/** How a pop-up leads on to the next, or ends the sequence. They also work when the pop-up itself has gone. */
interface PopupActions {
  /** The clock-in waits until everything is read and answered. */
  readonly displayAnnouncementModal: (clockInCallback: () => void) => void;
  /** The clock-out waits until somebody confirms that the shift was so long. */
  readonly displayOverMaxShiftModal: (
    clockOutCallback: () => Promise<unknown>,
    clockOutTimestamp: number,
  ) => void;
  readonly onForgotToPunchClock: (clockPunchPhotos?: PunchPhoto) => void;
  readonly onForgotToBreak: (breakPhotos?: PunchPhoto) => void;
  readonly displaySuccessModal: (success: Success) => void;
  readonly close: () => void;
}

/** What every pop-up gets, beside what is its own. */
export interface HomePopupProps extends PopupActions {
  /** As the people's list has them now: a punch that was made since the tap is in it. */
  readonly person: ClockPerson;
  readonly settings: PunchSettings;
}

/** From the tap on a person until the last pop-up is closed. */
export interface Sequence {
  readonly personId: string;
  /** Unix seconds of the tap. */
  readonly punchTime: number;
  readonly popup: Popup;
  readonly actions: PopupActions;
}

/** A punch that somebody has made and that is not stored yet. */
const holdsPunch = ({ popup }: Sequence): boolean =>
  popup.kind === "announce" || popup.kind === "overMaxShift";

export const usePopups = () => {
  // The first one is shown. The others wait with a punch until the person who came next is done.
  const [sequences, setSequences] = useState<readonly Sequence[]>([]);
  const open = (kind: "timeClock" | "profilePicture", personId: string): void => {
    const isOwn = (sequence: Sequence) => sequence.actions === actions;
    const replace = (current: readonly Sequence[], popup: Popup) =>
      current.map((sequence) => (isOwn(sequence) ? { ...begun, popup } : sequence));
    const show = (popup: Popup) => setSequences((current) => replace(current, popup));
    /** Also to somebody who has closed the clock after their press. */
    const ask = (popup: Popup) =>
      setSequences((current) =>
        current.some(isOwn) ? replace(current, popup) : [...current, { ...begun, popup }],
      );
    /** The same, but it doesn't get in the way of the next person. */
    const confirm = (popup: Popup) =>
      setSequences((current) => (current.length > 0 ? replace(current, popup) : [{ ...begun, popup }]));
    const actions: PopupActions = {
      displayAnnouncementModal: (clockInCallback) => ask({ kind: "announce", clockInCallback }),
      displayOverMaxShiftModal: (clockOutCallback, clockOutTimestamp) =>
        ask({ kind: "overMaxShift", clockOutCallback, clockOutTimestamp }),
      onForgotToPunchClock: (clockPunchPhotos) => show({ kind: "forgotToClockX", clockPunchPhotos }),
      onForgotToBreak: (breakPhotos) => show({ kind: "forgotToBreak", breakPhotos }),
      displaySuccessModal: (success) => confirm({ kind: "success", ...success }),
      close: () => setSequences((current) => current.filter((sequence) => !isOwn(sequence))),
    };
    const begun: Sequence = { personId, punchTime: nowInSeconds(), popup: { kind }, actions };
    setSequences((current) => [begun, ...current.filter(holdsPunch)]);
  };
  return { sequence: sequences[0], open };
};
