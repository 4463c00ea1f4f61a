import { useEffect, useState } from "react";
import { mayDiscard } from "../../components/useUnsaved";
import { nowInSeconds } from "../../core/time";
import { clock } from "../../platform/clock";
import { createUnsaved } from "../../router";
import type { PunchPhoto } from "../records/punches";
import type { PunchFlags } from "../rules/flags";
import type { ClockAction, PunchSettings, ScheduleShift } from "../rules/types";
import type { ClockPerson } from "./usePeople";

/** What the confirmation of a stored punch or break shows. */
export interface Success {
  readonly type: ClockAction;
  /** Unix seconds. For a forgotten punch this is the time that was entered. */
  readonly clockTimestamp: number;
  /** The person had forgotten it, and has entered the time by hand. */
  readonly isForgotten?: boolean;
  /** The name of the photo's file. */
  readonly successPhoto?: string | null;
  readonly currentShift?: ScheduleShift | null;
  /** The person has just entered their PIN, and can be signed in without another one. */
  readonly hasEnteredPin?: boolean;
  /** The flags of the punch. */
  readonly flags?: PunchFlags;
}

/** One of the pop-ups that follow each other after a tap on a person. */
type Popup =
  | { readonly kind: "timeClock" }
  | { readonly kind: "profilePicture" }
  | {
      readonly kind: "announce";
      readonly clockInCallback: () => void;
      /** When the person was led to the announcements, by the device's clock. */
      readonly askedAt: number;
    }
  | {
      readonly kind: "overMaxShift";
      readonly clockOutCallback: () => Promise<unknown>;
      readonly clockOutTimestamp: number;
      readonly photo: PunchPhoto | null;
    }
  | { readonly kind: "forgotten"; readonly action: ClockAction; readonly photo: PunchPhoto | null }
  | ({ readonly kind: "success" } & Success);

/** Lead from a pop-up to the next one, or end the sequence. They also work after the pop-up has closed. */
interface PopupActions {
  /** Shows announcements. The clock-in waits until all are read and answered. */
  readonly displayAnnouncementModal: (clockInCallback: () => void) => void;
  /** Asks whether the shift was really so long. The clock-out waits for the answer. */
  readonly displayOverMaxShiftModal: (
    clockOutCallback: () => Promise<unknown>,
    clockOutTimestamp: number,
    photo: PunchPhoto | null,
  ) => void;
  /** Asks when the action was. It stays this one, also when another device has clocked the person meanwhile. */
  readonly onForgot: (action: ClockAction, photo: PunchPhoto | null) => void;
  readonly displaySuccessModal: (success: Success) => void;
  /** Asks for the person's PIN again. */
  readonly startAgain: () => void;
  readonly close: () => void;
}

/** Props that every pop-up gets. */
export interface HomePopupProps extends PopupActions {
  /** The person in their latest state, which includes a punch since the tap. */
  readonly person: ClockPerson;
  readonly settings: PunchSettings;
}

/** The pop-ups for one person, from the tap on them until the last one is closed. */
export interface Sequence {
  readonly personId: string;
  /** Unix seconds of the tap. */
  readonly punchTime: number;
  readonly popup: Popup;
  readonly actions: PopupActions;
}

/** Whether the pop-up holds a punch that was made but is not stored yet. */
export const holdsPunch = ({ popup }: Sequence): boolean =>
  popup.kind === "announce" || popup.kind === "overMaxShift";

/** Milliseconds from the tap on a person. Later, somebody else may have come to the end of what the person began. */
const PIN_COUNTS_FOR = 120_000;

const punches = createUnsaved();

export const usePopups = () => {
  // The first one is shown. Others with a punch wait until the person who came next is done.
  const [sequences, setSequences] = useState<readonly Sequence[]>([]);
  const isPunchWaiting = sequences.some(holdsPunch);
  // A new version would forget the punch, so it waits too.
  useEffect(() => (isPunchWaiting ? punches.hold(mayDiscard) : undefined), [isPunchWaiting]);
  const open = (kind: "timeClock" | "profilePicture", personId: string): void => {
    const openedAt = clock.now();
    const isOwn = (sequence: Sequence) => sequence.actions === actions;
    const replace = (current: readonly Sequence[], popup: Popup) =>
      current.map((sequence) => (isOwn(sequence) ? { ...begun, popup } : sequence));
    const show = (popup: Popup) => setSequences((current) => replace(current, popup));
    /** Shows a question even if the person has already closed the clock, since their punch depends on it. */
    const ask = (popup: Popup) =>
      setSequences((current) =>
        current.some(isOwn) ? replace(current, popup) : [...current, { ...begun, popup }],
      );
    /** Also shows after the clock was closed, but never on top of the next person's pop-up. */
    const confirm = (popup: Popup) =>
      setSequences((current) => (current.length > 0 ? replace(current, popup) : [{ ...begun, popup }]));
    const actions: PopupActions = {
      displayAnnouncementModal: (clockInCallback) =>
        ask({ kind: "announce", clockInCallback, askedAt: clock.now() }),
      displayOverMaxShiftModal: (clockOutCallback, clockOutTimestamp, photo) =>
        ask({ kind: "overMaxShift", clockOutCallback, clockOutTimestamp, photo }),
      onForgot: (action, photo) => show({ kind: "forgotten", action, photo }),
      displaySuccessModal: (success) => {
        const isPinRecent = Math.abs(clock.now() - openedAt) < PIN_COUNTS_FOR;
        confirm({ kind: "success", ...success, hasEnteredPin: success.hasEnteredPin && isPinRecent });
      },
      startAgain: () => {
        actions.close();
        open("timeClock", personId);
      },
      close: () => setSequences((current) => current.filter((sequence) => !isOwn(sequence))),
    };
    const begun: Sequence = { personId, punchTime: nowInSeconds(), popup: { kind }, actions };
    setSequences((current) => [begun, ...current.filter(holdsPunch)]);
  };
  return { sequence: sequences[0], open };
};
