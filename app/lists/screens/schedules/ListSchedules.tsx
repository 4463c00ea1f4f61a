/*
 * Shows the schedules of one template, with a row for each entry that flattening them gives, and
 * opens the schedule form from there. The outer component takes the template id from the route,
 * runs the query and hands the loaded schedules to the inner one, which decides whether they may
 * be changed. Adding opens the form with the id and title alone; a tap on a row also passes the
 * time and the schedule it belongs to. Without the right to change them, the same rows are shown
 * with a notice and can't be pressed.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Button, Divider, EmptyState, ROWS_COLUMN, useAppTheme, usePromisePortal } from "../../../components";
import { FAB } from "../../../components/FAB";
import { Page } from "../../../components/Page";
import { NoticeRow } from "../../../components/settingsRows";
import { t } from "../../../core/translator";
import { QueryState, useQuery } from "../../../graphql/client";
import { getTexts } from "../../../listEngine/kit/texts";
import { useParams } from "../../../router";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { ListErrorState } from "../../components/ListErrorState";
import { useContentLanguages } from "../../components/useContentLanguages";
import { LISTS_TEMPLATES_PATH } from "../../settingsPaths";
import { ListSchedulesRow } from "./ListSchedulesRow";
import { ListTemplateScheduleContainer } from "./ListTemplateScheduleContainer";
import {
  filterOutHigherLevelSchedules,
  getFlattenedSchedules,
  getMatchingListSchedule,
  isContentGroupLevelSchedule,
  type ListSchedule,
  type ScheduleRow,
} from "./schedule";
import { IN_FORCE, type SchedulesQuery, schedulesQuery } from "./schedulesQuery";

/** The times at which lists of a template appear by themselves. */
export const ListSchedules = () => {
  const { colors } = useAppTheme();
  // A route without the parameter gives an empty id, so the query still gets a string.
  const { listId = "" } = useParams<"listId">();
  const answer = useQuery<SchedulesQuery>(
    schedulesQuery,
    { id: listId, listSchedulesFilter: IN_FORCE, languageCodes: useContentLanguages() },
    { online: true },
  );
  // Undefined until there is data, and the template itself may be missing from an answer; the
  // title and the data below allow for both.
  const template = answer.data?.listTemplate;
  const title = getTexts(template?.title, template?.localizedTitles).primary;
  return (
    <Page title={title} parent={LISTS_TEMPLATES_PATH} scrolls={false}>
      <View style={[styles.column, { backgroundColor: colors.surface }]}>
        <QueryState
          query={answer}
          // Always an object: for an empty list `QueryState` would hide the way to add a schedule.
          data={template?.listSchedules && { listSchedules: template.listSchedules }}
          failed={<ListErrorState onRetry={answer.retry} />}
          empty={t("This template is no longer there")}
        >
          {({ listSchedules }) => <Schedules listId={listId} title={title} listSchedules={listSchedules} />}
        </QueryState>
      </View>
    </Page>
  );
};

interface SchedulesProps {
  readonly listId: string;
  readonly title: string;
  readonly listSchedules: readonly ListSchedule[];
}

const Schedules = ({ listId, title, listSchedules }: SchedulesProps) => {
  const { showPortal } = usePromisePortal();
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  // The right to make changes, the rows and the search for a tapped row's schedule all start from
  // this filtered array, so a row can't come from a schedule that the search leaves out.
  const schedules = filterOutHigherLevelSchedules(listSchedules);
  // One content group schedule among those left makes the whole list read-only, for admins of the
  // device too.
  const canMakeChanges = isDeviceAdmin && !schedules.some(isContentGroupLevelSchedule);

  const add = () => showPortal(ListTemplateScheduleContainer, { listId, title });
  // A row carries the id of its schedule and its display times, of which the first is the one to
  // edit. The form needs the whole schedule besides, so it is looked up by that id; if none
  // matches, nothing opens.
  const edit = ({ id, displayTimes: [displayTime] }: ScheduleRow) => {
    const listSchedule = getMatchingListSchedule(id, schedules);
    if (listSchedule)
      showPortal(ListTemplateScheduleContainer, { listId, title, opened: { displayTime, listSchedule } });
  };
  // The button at the bottom depends on the number of rows: with none, the empty state offers the
  // same action instead.
  const rows = getFlattenedSchedules(schedules);
  return (
    <>
      {!canMakeChanges && <NoticeRow icon="lock-outline" text={t("Schedule is set by the list owner.")} />}
      <FlatList
        data={rows}
        keyExtractor={({ key }) => key}
        renderItem={({ item }) => (
          <ListSchedulesRow
            listSchedule={item}
            title={title}
            onPress={canMakeChanges ? () => edit(item) : undefined}
          />
        )}
        ItemSeparatorComponent={Divider}
        contentContainerStyle={styles.rows}
        ListEmptyComponent={
          <EmptyState
            icon="calendar-clock"
            header={t("No lists scheduled.")}
            caption={t(
              "Schedule when this template will automatically create lists for employees to complete.",
            )}
          >
            {canMakeChanges && <Button onPress={add}>{t("Schedule lists")}</Button>}
          </EmptyState>
        }
      />
      {canMakeChanges && rows.length > 0 && (
        <FAB
          icon="plus"
          type="primary"
          position="bottom-right"
          accessibilityLabel={t("Schedule lists")}
          onPress={add}
        />
      )}
    </>
  );
};

const styles = StyleSheet.create({
  column: { ...ROWS_COLUMN, flex: 1 },
  // The last row can be scrolled above the button.
  rows: { flexGrow: 1, paddingBottom: 96 },
});
