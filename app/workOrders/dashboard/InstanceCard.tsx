/*
 * Draws a work order as a card for the dashboard: person, location and priority at the top, then
 * name and number, then deadline and status. The data comes from the fragment, and the parent
 * decides what a press does. One label for the whole card is put together from the same values,
 * since a screen reader meets the card as a single button.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { Text } from "../../components";
import { Chip } from "../../components/Chip";
import { Surface } from "../../components/Surface";
import { layoutMetrics } from "../../components/theme";
import { getFullName } from "../../core/text/names";
import { formatNumericDay, fromSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { PersonAvatar } from "../../people/PersonAvatar";
import { getInstanceReferenceNumber } from "../components/workOrderTexts";
import type { InstanceCard_instance$key } from "./__generated__/InstanceCard_instance.graphql";

const fragment = graphql`
  fragment InstanceCard_instance on WorkOrderInstance {
    name
    referenceId
    deadlineTimestamp
    template {
      id
      referenceName
    }
    location {
      id
      name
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
    priority {
      id
      value
    }
    status {
      id
      value
    }
  }
`;

/**
 * Also the least height of the rows in the card, so that a card without an assigned person has a
 * top row as high as one with an avatar.
 */
const AVATAR_SIZE = 40;

interface Props {
  readonly instance: InstanceCard_instance$key;
  readonly onPress: () => void;
}

/** A work order on the dashboard, with its location. */
export const InstanceCard = ({ instance, onPress }: Props) => {
  const workOrder = useFragment(fragment, instance);
  const { name, location, assignedPerson, deadlineTimestamp, priority, status } = workOrder;
  // Empty as long as the work order has no referenceId. The text below the name is rendered even
  // then.
  const number = getInstanceReferenceNumber(workOrder);
  // The timestamp counts seconds, so it goes through fromSeconds before it is formatted. A missing
  // one gives the text for no deadline.
  const deadline = deadlineTimestamp
    ? formatNumericDay(fromSeconds(deadlineTimestamp), "MM/DD/YY")
    : t("No deadline");
  const assignee = getFullName(assignedPerson);
  // The label stands in for the texts inside the button, so a value added to the card has to be
  // added here as well. "Due by" is put before a real date only, because the other text is
  // complete by itself. Missing values are filtered out before the parts are joined.
  const accessibilityLabel = [
    name,
    number,
    location?.name,
    priority?.value,
    status?.value,
    deadlineTimestamp ? t("Due by: %{deadline}", { deadline }) : deadline,
    assignee && t("Assigned to %{person}", { person: assignee }),
  ];
  // The location's text is rendered even without a location, since its flex fills the row and
  // keeps the priority at the far end.
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel.filter(Boolean).join(", ")}
      onPress={onPress}
      style={({ pressed }) => [styles.area, pressed && styles.pressed]}
    >
      <Surface style={styles.card}>
        <View style={styles.row}>
          {assignedPerson && <PersonAvatar person={assignedPerson} size={AVATAR_SIZE} />}
          <Text numberOfLines={1} style={styles.grow}>
            {location?.name}
          </Text>
          {priority?.value && <Chip textUppercase>{priority.value}</Chip>}
        </View>
        <Text variant="subtitle1" numberOfLines={1}>
          {name}
        </Text>
        <Text variant="body2" numberOfLines={1}>
          {number}
        </Text>
        <View style={[styles.row, styles.foot]}>
          <Text variant="body2" style={styles.deadline}>
            {deadline}
          </Text>
          {status?.value && <Chip textUppercase>{status.value}</Chip>}
        </View>
      </Surface>
    </Pressable>
  );
};

/**
 * In "grow", a minWidth of 0 lets a long location name be cut to its single line and not push the
 * priority out of the card.
 */
const styles = StyleSheet.create({
  area: { flex: 1, borderRadius: layoutMetrics.borderRadius.med },
  pressed: { opacity: 0.7 },
  card: { flex: 1, gap: 4, padding: 16 },
  row: { minHeight: AVATAR_SIZE, flexDirection: "row", alignItems: "center", gap: 8 },
  grow: { flex: 1, minWidth: 0 },
  // A status that leaves no room for the deadline stands below it.
  foot: { flexWrap: "wrap" },
  deadline: { flex: 1, minWidth: "auto" },
});
