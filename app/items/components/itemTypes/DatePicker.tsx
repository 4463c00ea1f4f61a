import { View } from "react-native";
import { graphql } from "react-relay";
import { DateRangePicker } from "../../../components/dateRange/DateRangePicker";
import { now } from "../../../core/time";
import { t } from "../../../core/translator";
import { ChosenTime } from "./ChosenTime";
import type { ItemControlProps } from "./types";

graphql`
  fragment DatePicker_itemResult on ItemResult {
    resultDouble
  }
`;

/** Answers with a day, stored as its beginning in the device's time zone. */
export const DatePicker = (props: ItemControlProps) => (
  <ChosenTime
    {...props}
    icon="calendar"
    emptyText={t("Select Date")}
    format="MMM D, YYYY"
    unit="day"
    renderPicker={(chosen, choose) => (
      <View style={CALENDAR}>
        <DateRangePicker
          isSingleDayPicker
          maxStartDate={now().subtract(YEARS_BACK, "year")}
          maxEndDate={now().add(YEARS_AHEAD, "year")}
          startDate={chosen}
          onChange={([day]) => day && choose(day)}
        />
      </View>
    )}
  />
);

const YEARS_BACK = 2;
const YEARS_AHEAD = 5;

/** High enough for a month and the top of the next, so that people see that the calendar scrolls. */
const CALENDAR = { alignSelf: "stretch", height: 400 } as const;
