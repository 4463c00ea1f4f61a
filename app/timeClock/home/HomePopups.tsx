/*
 * Turns the kind of a sequence's present pop-up into one modal, which gets the sequence's actions
 * and calls them to move on. The person is looked up in the list again at each drawing, so the
 * modal follows changes to their record. When nobody is left to show, it draws nothing and closes
 * the sequence.
 */
import { useEffect } from "react";
import { useLatestAnswer } from "../../graphql/client";
import { MissedPunch } from "../clock/MissedPunch";
import { SuccessModal } from "../clock/SuccessModal";
import { TimeClockModal } from "../clock/TimeClockModal";
import type { PunchSettings } from "../rules/types";
import { Announcements } from "./Announcements";
import { OverMaxShiftModal } from "./OverMaxShiftModal";
import { ProfilePictureModal } from "./ProfilePictureModal";
import type { ClockPerson } from "./usePeople";
import { type HomePopupProps, holdsPunch, type Sequence } from "./usePopups";
import { useSignOutAfterWork } from "./useSignOutAfterWork";

interface Props {
  readonly sequence: Sequence;
  readonly people: readonly ClockPerson[];
  readonly settings: PunchSettings;
}

/** Draws the present pop-up of a sequence, from the tap on a person to the confirmation of their punch. */
const HomePopups = ({ sequence, people, settings }: Props) => {
  const { personId, popup, actions } = sequence;
  const signOutAfterWork = useSignOutAfterWork(personId);
  // Keeps the person last found when the lookup gives null, so that a modal still has a name to
  // show after they leave the list.
  const person = useLatestAnswer({ data: people.find(({ id }) => id === personId) ?? null, error: null });
  const hasLeft = person !== null && !people.includes(person);
  // Whoever has no role any more leaves the list, perhaps by clocking out, and still reads what became of their punch.
  const isOver = !person || (hasLeft && popup.kind !== "success" && !holdsPunch(sequence));
  // Closing changes state in a parent, which must wait until this drawing is done. Until then the
  // null below leaves nothing on the screen.
  useEffect(() => {
    if (isOver) actions.close();
  }, [isOver, actions]);
  if (isOver) return null;
  const given: HomePopupProps = {
    person,
    settings,
    ...actions,
    // Stands after the spread, so that it replaces the plain action. The confirmation comes first,
    // and the sign-out runs on without holding it up.
    displaySuccessModal: (success) => {
      actions.displaySuccessModal(success);
      void signOutAfterWork(success.type);
    },
  };
  switch (popup.kind) {
    case "timeClock":
      return <TimeClockModal {...given} punchTime={sequence.punchTime} />;
    case "profilePicture":
      return <ProfilePictureModal person={person} close={actions.close} />;
    case "announce":
      return <Announcements {...popup} person={person} hasLeft={hasLeft} close={actions.close} />;
    case "overMaxShift":
      return <OverMaxShiftModal {...given} {...popup} />;
    case "success":
      return <SuccessModal {...given} {...popup} hasLeft={hasLeft} />;
    case "forgotten":
      return <MissedPunch {...given} {...popup} />;
  }
};

export default HomePopups;
