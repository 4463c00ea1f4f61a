/*
 * Holds the form in which a schedule is added, or one time of an existing schedule is changed or
 * deleted. The form edits a plan, and saving turns that plan into a create, update, separate or
 * delete mutation. Changes and deletions wait in one queue shared by all forms, and at their turn
 * read the schedules afresh to find the time they are for. Changes without an answer are
 * remembered outside the component, so a form opened later for the same time knows of them. The
 * popup closes only after the answer has come.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { getAdminsOnly } from "../../../auth/components/AdminNotice";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { Divider, IconButton, type PopupProps, Text, usePromisePortal } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { FAB } from "../../../components/FAB";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useUnsaved } from "../../../components/useUnsaved";
import { logLists } from "../../../core/logging";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { t } from "../../../core/translator";
import { newId } from "../../../core/uuid";
import { type Commit, getCurrentModeInput, useSave } from "../../../graphql/client";
import { checkTimes } from "../../../items/components/listPlan/checkTimes";
import { getAbsoluteTime } from "../../../items/components/listPlan/moment";
import { createQueue } from "../../../platform/createQueue";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { selectSettings } from "../../../state/settings/companySettings";
import type { ListTemplateScheduleContainer_create_online_Mutation as CreateMutation } from "./__generated__/ListTemplateScheduleContainer_create_online_Mutation.graphql";
import type { ListTemplateScheduleContainer_delete_online_Mutation as DeleteMutation } from "./__generated__/ListTemplateScheduleContainer_delete_online_Mutation.graphql";
import type { ListTemplateScheduleContainer_separate_online_Mutation as SeparateMutation } from "./__generated__/ListTemplateScheduleContainer_separate_online_Mutation.graphql";
import type { ListTemplateScheduleContainer_update_online_Mutation as UpdateMutation } from "./__generated__/ListTemplateScheduleContainer_update_online_Mutation.graphql";
import { RemoveListSchedule } from "./RemoveListSchedule";
import { getRepeatText } from "./repeat";
import { DEFAULT_DUE_TIME, DEFAULT_EXPIRE_TIME, toDateTime } from "./schedule";
import {
  findOpened,
  getEmptyPlan,
  type OpenedSchedule,
  type Place,
  readPlan,
  replaceTime,
  type SchedulePlan,
  writeNew,
} from "./schedulePlan";
import { getTimeText, ScheduleRows } from "./ScheduleRows";
import { readSchedules } from "./schedulesQuery";

/**
 * The answer brings the fields of the schedule, not the template's list of schedules.
 */
const createMutation = graphql`
  mutation ListTemplateScheduleContainer_create_online_Mutation($input: CreateListScheduleInput!) {
    createListSchedule(input: $input) {
      listSchedule {
        ...schedulesQuery_listSchedule
      }
    }
  }
`;
const updateMutation = graphql`
  mutation ListTemplateScheduleContainer_update_online_Mutation($input: UpdateListScheduleInput!) {
    updateListSchedule(input: $input) {
      listSchedule {
        ...schedulesQuery_listSchedule
      }
    }
  }
`;
// Both in one request: if only one of them arrived, a time would have two schedules or none.
const separateMutation = graphql`
  mutation ListTemplateScheduleContainer_separate_online_Mutation(
    $input: UpdateListScheduleInput!
    $separated: CreateListScheduleInput!
  ) {
    updateListSchedule(input: $input) {
      listSchedule {
        ...schedulesQuery_listSchedule
      }
    }
    createListSchedule(input: $separated) {
      listSchedule {
        id
      }
    }
  }
`;
/**
 * Deletes a whole schedule. It is used only when taking out a time leaves nothing to replace the
 * schedule with; otherwise a deletion is sent as an update.
 */
const deleteMutation = graphql`
  mutation ListTemplateScheduleContainer_delete_online_Mutation($input: DeleteListScheduleInput!) {
    deleteListSchedule(input: $input) {
      listScheduleId
    }
  }
`;

interface Props extends PopupProps {
  readonly listId: string;
  readonly title: string;
  /** The schedule to change. Without it a new one is added. */
  readonly opened?: OpenedSchedule;
}

/**
 * Laid over the empty plan of a new schedule only. An opened one keeps its own due and expiry
 * times, even where it has none.
 */
const DEFAULTS: Partial<SchedulePlan> = { dueTime: DEFAULT_DUE_TIME, expiryTime: DEFAULT_EXPIRE_TIME };

/**
 * Due and expiry times are relative to the display time, so all three are first turned into
 * timestamps counted from the same moment and then checked together. With a display time of 9:00
 * and a due time two hours later, the check compares 9:00 with 11:00.
 */
const hasPossibleTimes = ({ displayTime, dueTime, expiryTime }: SchedulePlan): boolean => {
  const displayTimestamp = toDateTime(displayTime).unix();
  return checkTimes({
    displayTimestamp,
    deadlineTimestamp: getAbsoluteTime(dueTime, displayTimestamp),
    expireTimestamp: getAbsoluteTime(expiryTime, displayTimestamp),
  });
};

/** Writes one after the other: a delayed change must not overwrite one that was saved after it. */
const inTurn = createQueue();
/**
 * The changes to each time that got no answer yet, null for a deletion. Kept here, since the form may be closed and
 * opened again meanwhile.
 */
const unanswered = new Map<string, (SchedulePlan | null)[]>();

/** Adds a schedule to a template, or changes or deletes one time of a schedule. */
export const ListTemplateScheduleContainer = ({
  listId,
  title,
  opened,
  open,
  requestClose,
  cancel,
}: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const ensureAdmin = useEnsureRight(selectIsDeviceAdmin, getAdminsOnly());
  const { timezone } = useSelector(selectSettings);
  // Read once, when the form opens. If the opened schedule or the time zone changes meanwhile, the
  // form keeps its starting point and the user's edits aren't lost.
  const [initial] = useState(() => (opened ? readPlan(opened) : getEmptyPlan(timezone)));
  // Kept apart from the initial plan, so that the rows below can still tell the plan without
  // defaults from the one the form starts with.
  const [suggested] = useState<SchedulePlan>(opened ? initial : { ...initial, ...DEFAULTS });
  const [plan, setPlan] = useState(suggested);
  // Compared by content with the suggested plan: the defaults of a new form don't count as a
  // change, and a value that is set back to what it was ends the unsaved state.
  const isChanged = !isDeepEqual(plan, suggested);
  useUnsaved(isChanged);
  // Both ids are needed, since a schedule can have several times and each has its own row and
  // form.
  const key = `${opened?.listSchedule.id} ${opened?.displayTime?.id}`;
  // When the map has an entry, this is that same array and not a copy, so what is pushed here is
  // also seen through the map. A new array gets into the map only with the first write.
  const [sent] = useState(() => unanswered.get(key) ?? []);
  // Made once for each opened form, so another try from the same form sends the separated schedule
  // with the same mutation id.
  const [separatedId] = useState(newId);

  // Picks the mutation by what is left of the schedule. No replacement means that the whole
  // schedule goes. A replacement without a separated part is a plain update, and one with it
  // updates the old schedule and creates another for the edited time in the same request.
  const write = (commit: Commit, place: Place, wanted: SchedulePlan | null) => {
    const replacement = replaceTime(place, wanted, timezone);
    if (!replacement)
      return commit<DeleteMutation>({ mutation: deleteMutation, variables: { id: place.schedule.id } });
    const { changed, separated } = replacement;
    if (!separated) return commit<UpdateMutation>({ mutation: updateMutation, variables: changed });
    const common = { mode: getCurrentModeInput(), clientMutationId: separatedId };
    return commit<SeparateMutation>({
      mutation: separateMutation,
      variables: changed,
      beside: { separated: { listTemplateId: listId, ...separated, ...common } },
    });
  };
  // Does the work of both changes and deletions, where null as the wanted plan stands for a
  // deletion. Callers must run it through the queue, because it reads, decides and writes in
  // several steps, and another write in between would make the place it found outdated.
  const replace = async (
    commit: Commit,
    time: OpenedSchedule,
    wanted: SchedulePlan | null,
    event: string,
  ) => {
    const place = findOpened(await readSchedules(listId), time, sent);
    if (place) {
      // Noted before the request starts and removed only after it succeeds. If the request fails,
      // the await below throws, the note stays in the map, and the next try takes into account
      // that this change may have arrived after all.
      sent.push(wanted);
      unanswered.set(key, sent);
      const writing = write(commit, place, wanted);
      logLists(event, { listTemplateId: listId, listScheduleId: place.schedule.id });
      // Awaited so that the queue's next write starts only after this answer.
      await writing;
    } else if (wanted !== null || !sent.includes(null)) {
      // Reached when the time can't be found and the wish isn't a repeated deletion. If an earlier
      // deletion is still noted as unanswered and the user deletes again, the missing time is what
      // was wanted, so the code skips this message and closes the form. Here the form stays open
      // with the user's edits.
      const text = t("Somebody else has changed this schedule. Close it to see how it is now.");
      SnackbarManager.show(text, { duration: SnackbarManager.LONG });
      return;
    }
    // From here on nothing is unanswered, so a form opened later for this time starts with an
    // empty record.
    unanswered.delete(key);
    requestClose();
  };

  // Impossible times end this before a request is made, and the form stays open. There is no turn
  // in the queue, as a new schedule has no earlier version that it could overwrite.
  const create = async (commit: Commit) => {
    if (!hasPossibleTimes(plan)) return;
    const creating = commit<CreateMutation>({
      mutation: createMutation,
      variables: { listTemplateId: listId, ...writeNew(plan, timezone) },
    });
    // Logged once the request is under way, so the entry doesn't prove that it succeeded.
    logLists("LIST_SCHEDULE_CREATED", { listTemplateId: listId });
    await creating;
    requestClose();
  };
  // The times are checked before queueing, so a plan that can't be saved doesn't wait for its
  // turn.
  const update = async (commit: Commit) => {
    if (opened && hasPossibleTimes(plan))
      await inTurn(() => replace(commit, opened, plan, "LIST_SCHEDULE_UPDATED"));
  };
  // Needs no check of the times, since the plan in the form isn't sent.
  const remove = async (commit: Commit) => {
    if (opened) await inTurn(() => replace(commit, opened, null, "LIST_SCHEDULE_REMOVED"));
  };
  const notSaved = { ensure: ensureAdmin, text: t("The schedule could not be saved."), log: logLists };
  const creation = useSave(create, { event: "Error creating list schedule", ...notSaved });
  const change = useSave(update, { event: "Error updating list schedule", ...notSaved });
  const removal = useSave(remove, {
    ensure: ensureAdmin,
    event: "Error deleting list schedule",
    text: t("The schedule could not be deleted."),
    log: logLists,
  });
  // One flag for all three, so that a deletion can't be started during a save, nor a save during a
  // deletion.
  const isSaving = creation.isSaving || change.isSaving || removal.isSaving;

  // The question describes the initial plan and not the edited one, because the deletion is about
  // the schedule as it was opened, whatever has been typed since. Dismissing the question leaves
  // the form as it is.
  const askToRemove = async () => {
    const answer = await showPortalAsync(RemoveListSchedule, {
      listScheduleTitle: title,
      repeatDisplayValue: getRepeatText(initial.repeatOption),
      displayTime: getTimeText(initial.displayTime),
    });
    if (!answer.cancelled) await removal.save();
  };
  const renderSave = (label: string, onPress: () => void) => (
    <FAB
      icon="check"
      label={label}
      accessibilityLabel={label}
      loading={isSaving}
      disabled={isSaving}
      onPress={onPress}
    />
  );
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title={title}
        onClose={requestClose}
        rightItem={
          opened && (
            <IconButton
              iconName="dots-vertical"
              accessibilityLabel={t("More options")}
              disabled={isSaving}
              onPress={() => void askToRemove()}
            />
          )
        }
      />
      <Divider />
      <Drawer.Content style={styles.rows}>
        <ScheduleRows
          plan={plan}
          initial={initial}
          onChange={(changes) => setPlan((current) => ({ ...current, ...changes }))}
        />
      </Drawer.Content>
      {!opened && <View style={styles.save}>{renderSave(t("SAVE"), () => void creation.save())}</View>}
      {opened && isChanged && (
        <View style={styles.save}>
          <Text variant="body2">{t("Changes will affect future lists only.")}</Text>
          {renderSave(t("SAVE CHANGES"), () => void change.save())}
        </View>
      )}
    </Drawer>
  );
};

const styles = StyleSheet.create({
  rows: { padding: 0, gap: 0 },
  save: { alignItems: "center", gap: 12, paddingTop: 12, paddingBottom: 24 },
});
