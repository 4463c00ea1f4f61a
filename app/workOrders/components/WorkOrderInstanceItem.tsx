/*
 * Renders one work order as a pressable row in the side column. The Relay fragment supplies the
 * data, while the route in the store tells whether the row is selected and the device's list
 * settings tell how early a deadline counts as near. From these come a due status and a time text,
 * which set the colours, the late sign and the spoken label. The posts are reduced to two flags
 * for the signs at the end of the row. A press hands the id to the parent, which does the
 * navigation.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql, useFragment } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { Icon, Text } from "../../components";
import { ColumnRow } from "../../components/SideColumn";
import { useAppTheme } from "../../components/theme";
import { useCurrent } from "../../components/useCurrent";
import type { State } from "../../core/store/state";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { selectWorkOrderInstanceIdFromRoute } from "../../items/navigation/openList";
import { buildDeadlineText, deriveDueStatus, DUE_STATUS } from "../../lists/components/dueStatus";
import { getRowColors } from "../../lists/components/listInstance/rowColors";
import { PersonAvatar } from "../../people/PersonAvatar";
import { selectDeviceListsSettings } from "../../state/settings/selectors";
import type { WorkOrderInstanceItem_instance$key } from "./__generated__/WorkOrderInstanceItem_instance.graphql";
import { getFlaggedPosts, getUnreadPosts } from "./posts";
import { describeClosing, getInstanceReferenceNumber } from "./workOrderTexts";

/**
 * A parent query may pass withPosts as false to save reading the posts. Then notes is undefined,
 * both post helpers return an empty list, and the row shows neither sign.
 */
const fragment = graphql`
  fragment WorkOrderInstanceItem_instance on WorkOrderInstance
  @argumentDefinitions(withPosts: { type: "Boolean!", defaultValue: true }) {
    id
    name
    referenceId
    deadlineTimestamp
    completionTimestamp
    template {
      id
      referenceName
    }
    assignedPerson {
      id
      firstName
      lastName
      profilePic {
        id
        fileURI
        thumbnail {
          id
          fileURI
        }
      }
    }
    notes @include(if: $withPosts) {
      id
      flagType
      author {
        id
      }
      noteReaders {
        id
        reader {
          id
        }
      }
    }
  }
`;

/**
 * In milliseconds, so half a minute.
 */
const STATUS_CHECK_INTERVAL = 30_000;

interface Props {
  readonly instance: WorkOrderInstanceItem_instance$key;
  readonly onPressInstance: (id: string) => void;
}

/** The row of a work order: its title, person and deadline, and whether there are unread posts. */
export const WorkOrderInstanceItem = memo(({ instance, onPressInstance }: Props) => {
  const workOrder = useFragment(fragment, instance);
  const { id, name, notes, assignedPerson, completionTimestamp, deadlineTimestamp } = workOrder;
  const { authedPersonId } = useAuth();
  // The comparison happens inside the selector, so that a change of route gives a new result just
  // for the row that was left and the row that was opened. Selecting the id itself would render
  // every row again.
  const isSelected = useSelector((state: State) => selectWorkOrderInstanceIdFromRoute(state) === id);
  const { tasksDueAlertWindow } = useSelector(selectDeviceListsSettings);
  // Given as a function with an interval, because a row can become due or late merely by the
  // passing of time, without new data. A closed work order counts as not due, however old its
  // deadline is.
  const dueStatus = useCurrent(
    () => (completionTimestamp ? DUE_STATUS.NOT_DUE : deriveDueStatus(workOrder, tasksDueAlertWindow)),
    STATUS_CHECK_INTERVAL,
  );
  // A closed work order shows when it was closed in place of its deadline. The deadline text
  // depends on the clock too, hence the same interval as for the status.
  const time = useCurrent(
    () => (completionTimestamp ? describeClosing(completionTimestamp) : buildDeadlineText(deadlineTimestamp)),
    STATUS_CHECK_INTERVAL,
  );
  const isLate = dueStatus === DUE_STATUS.PAST_DUE;
  const theme = useAppTheme();
  const colors = getRowColors(theme, { isSelected, dueStatus, isLate, isRunningProcess: false });
  // On a selected row the signs take the title's colour, which is chosen to go with that row's
  // background; elsewhere they use the error colour.
  const signColor = isSelected ? colors.title : theme.colors.error;

  const number = getInstanceReferenceNumber(workOrder);
  const assignee = getFullName(assignedPerson);
  // Empty parts are dropped before joining, so no separator is left dangling: "REP-118" and "Ann
  // Lee" give "REP-118 · Ann Lee", while a work order without a number yet gives "Ann Lee". If
  // both are empty the result is "", and the line isn't rendered.
  const subtitle = [number, assignee].filter(Boolean).join(" · ");
  // Without a signed-in person both helpers return an empty list, so neither sign appears.
  const isFlagged = getFlaggedPosts(notes, authedPersonId).length > 0;
  const isUnread = getUnreadPosts(notes, authedPersonId).length > 0;
  // Puts into words what the row otherwise says by icons and colour, such as being late or having
  // an unread post. Parts that don't apply are false or empty here and are filtered out before the
  // rest is joined with commas.
  const accessibilityLabel = [
    name,
    number,
    isLate && t("Late"),
    time,
    assignee && t("Assigned to %{person}", { person: assignee }),
    isFlagged && t("Flagged post"),
    isUnread && t("Unread post"),
  ];
  const bodyStyle = { color: colors.body };
  return (
    <ColumnRow
      accessibilityLabel={accessibilityLabel.filter(Boolean).join(", ")}
      isSelected={isSelected}
      onPress={() => onPressInstance(id)}
      style={[styles.row, { backgroundColor: colors.background, borderBottomColor: theme.colors.gray200 }]}
    >
      <View style={styles.texts}>
        <Text variant="subtitle1" numberOfLines={2} style={{ color: colors.title }}>
          {name}
        </Text>
        {subtitle !== "" && (
          <Text variant="body2" numberOfLines={1} style={bodyStyle}>
            {subtitle}
          </Text>
        )}
        <View style={styles.line}>
          {isLate && <Icon name="clock-alert-outline" size={16} color={colors.body} />}
          <Text variant="body2" style={[styles.texts, bodyStyle]}>
            {time}
          </Text>
        </View>
      </View>
      <View style={styles.signs}>
        {assignedPerson && <PersonAvatar person={assignedPerson} size={32} />}
        <View style={styles.line}>
          {isFlagged && <Icon name="flag" size={20} color={signColor} />}
          {isUnread && <Icon name="circle-medium" size={20} color={signColor} />}
        </View>
      </View>
    </ColumnRow>
  );
});

const styles = StyleSheet.create({
  row: {
    minHeight: 88,
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    borderBottomWidth: 1,
  },
  texts: { flex: 1, minWidth: 0, gap: 4 },
  line: { flexDirection: "row", alignItems: "center", gap: 4 },
  signs: { alignItems: "flex-end", gap: 4 },
});
