/*
 * Shows one availability item in a `RequestFrame`, which gets the query and the item, and hands
 * the item back to be drawn. The menu in the bar offers to edit or delete it. Both go to the
 * caller, so nothing is saved or removed here.
 */
import { ScrollView } from "react-native";
import { Heading } from "../../../components";
import { MenuButton } from "../../../components/Menu";
import { t } from "../../../core/translator";
import type { Query } from "../../../graphql/client";
import type { AvailabilityGroupItem } from "../../availability/records";
import { RequestFrame } from "../../components/RequestFrame";
import { ScheduleEventRequestStatusType } from "../../enums";
import { useAnimatedRouter } from "../../router";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { AvailabilityContent } from "./AvailabilityContent";

interface Props<Item> {
  readonly title: string;
  readonly query: Query<unknown>;
  /**
   * Undefined while the query has no answer, and also when the answer doesn't hold the item, which
   * is what `goneText` is for.
   */
  readonly item: Item | undefined;
  /**
   * Gets the item in the caller's own type, which is why the component is generic.
   */
  readonly onEdit: (item: Item) => void;
  readonly onDelete: (item: Item) => void;
  readonly allowPreferred: boolean;
  readonly dayStartHour: number;
}

/** The screen of one week or exception of somebody's availability, with what can be done about it. */
export const AvailabilityDetails = <Item extends AvailabilityGroupItem>({
  title,
  query,
  item,
  onEdit,
  onDelete,
  allowPreferred,
  dayStartHour,
}: Props<Item>) => {
  const { goBackLeft } = useAnimatedRouter();
  // The check for undefined is part of this, as it lets the compiler accept `item` in the menu
  // below. A canceled item can still be read, but has no menu.
  const canBeChanged = item !== undefined && item.status !== ScheduleEventRequestStatusType.CANCELED;
  return (
    <RequestFrame
      title={title}
      onLeftIconPress={goBackLeft}
      rightItem={
        canBeChanged && (
          <MenuButton
            accessibilityLabel={t("Availability menu")}
            options={[
              { text: t("Edit"), iconName: "pencil", onPress: () => onEdit(item) },
              { text: t("Delete"), iconName: "trash-can-outline", onPress: () => onDelete(item) },
            ]}
          />
        )
      }
      query={query}
      data={item}
      goneText={t("This availability is gone.")}
    >
      {(found, scrollProps) => (
        <ScrollView {...scrollProps}>
          <ScheduleContentWrapper>
            <Heading>{title}</Heading>
            <AvailabilityContent item={found} allowPreferred={allowPreferred} dayStartHour={dayStartHour} />
          </ScheduleContentWrapper>
        </ScrollView>
      )}
    </RequestFrame>
  );
};
