import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { type IconName, ROWS_COLUMN, useAppTheme } from "../../../components";
import { CollapsibleAppBar } from "../../../components/CollapsibleAppBar";
import { FAB } from "../../../components/FAB";
import { useUnsaved } from "../../../components/useUnsaved";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { type Commit, type SaveFailure, useSave } from "../../../graphql/client";
import { checkTimes } from "../../../items/components/listPlan/checkTimes";
import { ListTimes } from "../../../items/components/listPlan/ListTimes";
import { getAbsoluteTime, type Moment } from "../../../items/components/listPlan/moment";
import { useLeaving, useWayBack } from "../../../router";
import type { AssignedToRow_people$key } from "./__generated__/AssignedToRow_people.graphql";
import { AssignedToRow, type Role } from "./AssignedToRow";
import { type ListNotification, NotificationsRow } from "./NotificationsRow";

interface ListPlan {
  /** Unix seconds. */
  readonly displayTimestamp: number;
  readonly deadline: Moment;
  readonly expire: Moment;
  readonly assignedPersonId: string | null;
}

export interface ConfiguredList {
  /** Null where the list has the same title as its template. */
  readonly title: string | null;
  readonly displayTimestamp: number;
  readonly deadlineTimestamp: number | null;
  readonly expireTimestamp: number | null;
  readonly assignedPersonId: string | null;
}

interface Template {
  /** In the reader's language. */
  readonly title: string;
  readonly icon: IconName;
  /** The roles whose people may do the list. */
  readonly rolesAssigned: readonly Role[];
  /** Absent for work orders, whose templates have none. */
  readonly notifications?: readonly ListNotification[];
}

export interface FormProps {
  /** The values with which the form opens. */
  readonly plan: ListPlan;
  readonly template: Template;
  /** The list's own title, if it has another one than its template. */
  readonly listTitle?: string | null;
  readonly people: AssignedToRow_people$key;
  /** The list exists and is shown already, so its display time can't be changed. */
  readonly isDisplayed?: boolean;
  readonly onBack: () => void;
  readonly save: (commit: Commit, list: ConfiguredList) => Promise<void>;
  /** Checks whether the person may save, and tells them if not. */
  readonly ensure: () => Promise<boolean>;
  /** How the log and the person hear that it was not saved. */
  readonly failure: SaveFailure;
}

const getConfiguredListInstanceTitle = (title: string, templateTitle: string): string | null => {
  const trimmed = title.trim();
  return trimmed === "" || trimmed === templateTitle ? null : trimmed;
};

/** The form for a single list or work order: its title, its times, and who does it. */
export const ConfigurationForm = ({
  plan,
  template,
  listTitle,
  people,
  isDisplayed = false,
  onBack,
  save,
  ensure,
  failure,
}: FormProps) => {
  const { colors } = useAppTheme();
  const { title: templateTitle, notifications } = template;
  const [typedTitle, setTypedTitle] = useState<string | null>(null);
  const givenTitle = listTitle || templateTitle;
  const title = typedTitle ?? givenTitle;
  const [changed, setChanged] = useState<Partial<ListPlan>>({});
  const { displayTimestamp, deadline, expire, assignedPersonId } = { ...plan, ...changed };
  const change = (changes: Partial<ListPlan>) => setChanged((current) => ({ ...current, ...changes }));
  const [openedAt] = useState(nowInSeconds);
  // When a list is shown already, "half an hour" counts from now and not from its display time.
  const countsFrom = isDisplayed ? Math.max(displayTimestamp, openedAt) : displayTimestamp;
  useUnsaved(title !== givenTitle || !isDeepEqual({ ...plan, ...changed }, plan));
  const leave = useLeaving(onBack);
  useWayBack(leave);

  const { save: onSave, isSaving } = useSave(
    async (commit) => {
      const list: ConfiguredList = {
        title: getConfiguredListInstanceTitle(title, templateTitle),
        displayTimestamp,
        deadlineTimestamp: getAbsoluteTime(deadline, countsFrom),
        expireTimestamp: getAbsoluteTime(expire, countsFrom),
        assignedPersonId,
      };
      // The times are checked only when they change, so that a list that is over can still be renamed.
      const endsAnew = !isDisplayed || expire !== plan.expire;
      const seenFrom = endsAnew ? Math.max(displayTimestamp, nowInSeconds()) : displayTimestamp;
      const isAsBefore = !endsAnew && deadline === plan.deadline;
      if (isAsBefore || checkTimes(list, seenFrom)) await save(commit, list);
    },
    { ...failure, ensure },
  );
  return (
    <View style={styles.screen}>
      <CollapsibleAppBar
        titleText={title}
        updateTitle={setTypedTitle}
        isTitleReplaced={title === templateTitle}
        middleIconName={template.icon}
        leftIconOnPress={leave}
        content={
          <View style={[styles.rows, { backgroundColor: colors.surface }]}>
            <ListTimes
              times={{ displayTimestamp, deadline, expire }}
              isDisplayed={isDisplayed}
              countsFrom={countsFrom}
              onChange={change}
            />
            {notifications && <NotificationsRow notifications={notifications} />}
            <AssignedToRow
              people={people}
              roles={template.rolesAssigned}
              assignedPersonId={assignedPersonId}
              onChange={(personId) => change({ assignedPersonId: personId })}
            />
          </View>
        }
      />
      <View style={styles.save}>
        <FAB
          icon="check"
          label={t("Save")}
          accessibilityLabel={t("Save")}
          loading={isSaving}
          disabled={isSaving}
          onPress={() => void onSave()}
        />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  screen: { flex: 1 },
  // The last row can be scrolled out from below the button.
  rows: { ...ROWS_COLUMN, flexGrow: 1, paddingBottom: 120 },
  save: { position: "absolute", bottom: 42, alignSelf: "center" },
});
