import { graphql } from "react-relay";
import { DateTimePicker } from "../../../components/time/DateTimePicker";
import { t } from "../../../core/translator";
import { ITEM_TYPES } from "../../../listEngine/itemTypes";
import { ChosenTime } from "./ChosenTime";
import type { ItemControlProps } from "./types";

graphql`
  fragment DateTime_itemResult on ItemResult {
    resultDouble
    itemTemplate {
      type
    }
  }
`;

/** Answers with a time of day. A type without a date takes the day on which it is answered. */
export const DateTime = (props: ItemControlProps) => {
  const hasDay = props.itemTemplate.type === ITEM_TYPES.DATE_TIME;
  return (
    <ChosenTime
      {...props}
      icon="clock-outline"
      emptyText={t("Select Time")}
      format={hasDay ? "MMM D, YYYY h:mm a" : "h:mm a"}
      unit="minute"
      renderPicker={(chosen, choose) => (
        <DateTimePicker date={chosen} onDateChange={choose} mode={hasDay ? "datetime" : "time"} />
      )}
    />
  );
};
