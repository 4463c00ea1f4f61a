/*
 * Provides the function behind the "Delete" option of a person's record. A call first turns down
 * protected accounts, then asks for confirmation, and only after a yes runs `save`. That marks the
 * person as inactive, requests a sync, and closes the record through `onDeleted`. The right to
 * delete is given to `useSave` as a check, in addition to the menu's own test.
 */
import { useDispatch } from "react-redux";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { usePromisePortal } from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import { confirm } from "../../../components/confirm";
import { fromSeconds, inTextLanguage } from "../../../core/time";
import { formatDayAndTime } from "../../../core/time/dayAndTime";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { isPunchClockedIn } from "../../../people/punch";
import { syncManual } from "../../../state/syncInfo";
import { selectMayDelete } from "../../rights";
import type { PersonDetailDelete_updatePerson_Mutation as Mutation } from "./__generated__/PersonDetailDelete_updatePerson_Mutation.graphql";
import { deletePerson, type ShownPerson } from "./PersonDetail";

/** Whoever is deleted at work is clocked out, so the question says how long they have been there. */
const describeWork = ({ firstName, latestClockPunch: punch }: ShownPerson): string | null =>
  punch?.clockInTimestamp && isPunchClockedIn(punch)
    ? t("%{firstName} has been clocked in since %{time}, and will be clocked out.", {
        firstName: firstName ?? "",
        time: formatDayAndTime(inTextLanguage(fromSeconds(punch.clockInTimestamp)), "MMM D"),
      })
    : null;

/** Deletes somebody from the location, who then can't sign in any more. `onDeleted` closes their record. */
export const useDeletePerson = (person: ShownPerson, onDeleted: () => void): (() => Promise<void>) => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const names = { firstName: person.firstName ?? "", lastName: person.lastName ?? "" };
  const ensureMayDelete = useEnsureRight(
    (state) => selectMayDelete(state, person),
    t("You can't delete this person."),
  );
  const { save } = useSave(
    async (commit) => {
      // The person is switched to inactive by an ordinary update. If it throws, neither the sync
      // nor `onDeleted` below is reached, so the record stays open.
      await commit<Mutation>({ mutation: deletePerson, variables: { id: person.id, isActive: false } });
      // Sent at once, so that the deleted person can't sign in at another tablet.
      dispatch(syncManual({ shouldSyncDown: false }));
      // `PersonDetailContainer` passes a function that keeps the record on screen while it slides
      // out, although the person is no longer active.
      onDeleted();
    },
    {
      ensure: ensureMayDelete,
      event: "PERSON_NOT_DELETED",
      text: t("%{firstName} %{lastName} could not be deleted.", names),
    },
  );
  return async () => {
    // Checked before the question, so that nobody confirms a deletion that is then refused.
    if (person.protected) {
      showPortal(AlertModal, {
        title: t("Unable to delete person"),
        text: t(
          "%{firstName} %{lastName} has a protected account and cannot be deleted. Please contact Kevra Support for more information.",
          names,
        ),
        dismissText: t("OK, got it"),
      });
      return;
    }
    // `describeWork` returns null for somebody who isn't clocked in, and the filter drops it. The
    // text then has two paragraphs, and otherwise three, with a blank line between them.
    const isSure = await confirm({
      title: t("Delete %{firstName} %{lastName}", names),
      text: [
        t(
          "Are you sure you want to delete %{firstName}’s account from this location? %{firstName} will no longer be able to login to Kevra.",
          names,
        ),
        t("At other locations the account stays until it is deleted there."),
        describeWork(person),
      ]
        .filter(Boolean)
        .join("\n\n"),
      cancelText: t("No, cancel"),
      confirmText: t("Yes, Delete"),
    });
    // Anything but a yes ends here, with nothing sent.
    if (isSure) await save();
  };
};
