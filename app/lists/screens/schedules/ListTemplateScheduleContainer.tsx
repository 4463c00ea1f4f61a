import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { getAdminsOnly } from "../../../auth/components/AdminNotice";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { Divider, IconButton, type PopupProps, Text, usePromisePortal } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { FAB } from "../../../components/FAB";
import { useUnsaved } from "../../../components/useUnsaved";
import { logLists } from "../../../core/logging";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { now } from "../../../core/time";
import { MONTHS } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import { type Commit, useSave } from "../../../graphql/client";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import type { ListTemplateScheduleContainer_create_online_Mutation as CreateMutation } from "./__generated__/ListTemplateScheduleContainer_create_online_Mutation.graphql";
import type { ListTemplateScheduleContainer_delete_online_Mutation as DeleteMutation } from "./__generated__/ListTemplateScheduleContainer_delete_online_Mutation.graphql";
import type { ListTemplateScheduleContainer_update_online_Mutation as UpdateMutation } from "./__generated__/ListTemplateScheduleContainer_update_online_Mutation.graphql";
import { RemoveListSchedule } from "./RemoveListSchedule";
import { getDaysToRepeatData, getRepeatText, keepDaysToRepeat, readRepeatOption } from "./repeat";
import {
  DEFAULT_DUE_TIME,
  DEFAULT_EXPIRE_TIME,
  getCountDownTime,
  getFormattedCountDownTime,
  type DisplayTime,
  type ListSchedule,
} from "./schedule";
import { getTimeText, type SchedulePlan, ScheduleRows } from "./ScheduleRows";
import { splitGroup } from "./splitGroup";

const createMutation = graphql`
  mutation ListTemplateScheduleContainer_create_online_Mutation($input: CreateListScheduleInput!) {
    createListSchedule(input: $input) {
      listSchedule {
        ...ListSchedules_listSchedules
      }
    }
  }
`;
const updateMutation = graphql`
  mutation ListTemplateScheduleContainer_update_online_Mutation($input: UpdateListScheduleInput!) {
    updateListSchedule(input: $input) {
      listSchedule {
        ...ListSchedules_listSchedules
      }
    }
  }
`;
const deleteMutation = graphql`
  mutation ListTemplateScheduleContainer_delete_online_Mutation($input: DeleteListScheduleInput!) {
    deleteListSchedule(input: $input) {
      listScheduleId
    }
  }
`;

/** One time of a schedule, and the whole schedule, which may have others in force. */
export interface OpenedSchedule {
  readonly displayTime: DisplayTime | undefined;
  readonly listSchedule: ListSchedule;
}

interface Props extends PopupProps {
  readonly listId: string;
  readonly title: string;
  /** Without it a schedule is added. */
  readonly opened?: OpenedSchedule;
}

const readPlan = ({ displayTime, listSchedule }: OpenedSchedule): SchedulePlan => ({
  displayTime: { hour: displayTime?.hour ?? 0, minute: displayTime?.minute ?? 0 },
  repeatOption: readRepeatOption(listSchedule.daysToRepeat),
  dueTime: getFormattedCountDownTime(displayTime?.timeToComplete),
  expiryTime: getFormattedCountDownTime(displayTime?.timeToExpire),
});

const getEmptyPlan = (): SchedulePlan => ({
  displayTime: { hour: now().add(1, "hour").hour(), minute: 0 },
  repeatOption: { type: "Daily" },
  dueTime: null,
  expiryTime: null,
});
const DEFAULTS: Partial<SchedulePlan> = { dueTime: DEFAULT_DUE_TIME, expiryTime: DEFAULT_EXPIRE_TIME };

const writeDisplayTime = ({ displayTime, dueTime, expiryTime }: SchedulePlan) => ({
  ...displayTime,
  timeToComplete: getCountDownTime(dueTime),
  timeToExpire: getCountDownTime(expiryTime),
});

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
  const [initial] = useState(() => (opened ? readPlan(opened) : getEmptyPlan()));
  const [suggested] = useState<SchedulePlan>(opened ? initial : { ...initial, ...DEFAULTS });
  const [plan, setPlan] = useState(suggested);
  const isChanged = !isDeepEqual(plan, suggested);
  useUnsaved(isChanged);
  const split = useRef(new Set<string>());

  const getChosenDays = () => {
    const { hour, minute } = plan.displayTime;
    return getDaysToRepeatData(plan.repeatOption, now().hour(hour).minute(minute).startOf("minute"));
  };
  type NewSchedule = Omit<CreateMutation["variables"]["input"], "listTemplateId">;
  const commitNew = (commit: Commit, schedule: NewSchedule, part?: string) =>
    commit<CreateMutation>({
      mutation: createMutation,
      variables: { listTemplateId: listId, ...schedule },
      part,
    });
  const keepOtherTimes = async (
    commit: Commit,
    { displayTime, listSchedule }: OpenedSchedule,
    failure: string,
  ) => {
    const keep = (time: DisplayTime) => {
      const { id, hour, minute, timeToComplete, timeToExpire } = time;
      const kept = {
        displayTimes: [{ hour, minute, timeToComplete, timeToExpire }],
        daysToRepeat: keepDaysToRepeat(listSchedule.daysToRepeat, time),
        monthsToRepeat: listSchedule.monthsToRepeat,
      };
      return commitNew(commit, kept, id);
    };
    try {
      await splitGroup(listSchedule, displayTime?.id, split.current, keep);
    } catch (error) {
      logLists.error(failure, error);
      throw error;
    }
  };

  const create = async (commit: Commit) => {
    if (!(await ensureAdmin())) return;
    const creating = commitNew(commit, {
      displayTimes: [writeDisplayTime(plan)],
      daysToRepeat: getChosenDays(),
      monthsToRepeat: MONTHS,
    });
    logLists("LIST_SCHEDULE_CREATED", { listTemplateId: listId });
    await creating;
    requestClose();
  };
  const update = async (commit: Commit) => {
    if (!opened || !(await ensureAdmin())) return;
    await keepOtherTimes(commit, opened, "Error updating group schedule");
    const { id, daysToRepeat, monthsToRepeat } = opened.listSchedule;
    const hasSameDays = isDeepEqual(plan.repeatOption, initial.repeatOption);
    const updating = commit<UpdateMutation>({
      mutation: updateMutation,
      variables: {
        listScheduleId: id,
        displayTimes: [writeDisplayTime(plan)],
        daysToRepeat: hasSameDays ? keepDaysToRepeat(daysToRepeat, plan.displayTime) : getChosenDays(),
        monthsToRepeat,
      },
    });
    logLists("LIST_SCHEDULE_UPDATED", { listTemplateId: listId, listScheduleId: id });
    await updating;
    requestClose();
  };
  const remove = async (commit: Commit) => {
    if (!opened || !(await ensureAdmin())) return;
    await keepOtherTimes(commit, opened, "Error deleting group schedule");
    const { id } = opened.listSchedule;
    const deleting = commit<DeleteMutation>({ mutation: deleteMutation, variables: { id } });
    logLists("LIST_SCHEDULE_REMOVED", { listTemplateId: listId, listScheduleId: id });
    await deleting;
    requestClose();
  };
  const notSaved = { text: t("The schedule could not be saved."), log: logLists };
  const creation = useSave(create, { event: "Error creating list schedule", ...notSaved });
  const change = useSave(update, { event: "Error updating list schedule", ...notSaved });
  const removal = useSave(remove, {
    event: "Error deleting list schedule",
    text: t("The schedule could not be deleted."),
    log: logLists,
  });
  const isSaving = creation.isSaving || change.isSaving || removal.isSaving;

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
