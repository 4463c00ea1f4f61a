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

/** A day, kept as the time at which it begins here. */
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

/** Shows a month and the begin of the next one, so that people see that it scrolls. */
const CALENDAR = { alignSelf: "stretch", height: 400 } as const;
