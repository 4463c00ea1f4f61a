import { useLocation } from "../../../router";
import { parseQuery } from "../../../router/queryString";
import { GroupBy } from "../../enums";
import { getStartOfDayTimestamp } from "../../model/dates";

/** The day and grouping of the calendar that the address of a shift carries on. */
export const useShiftOrigin = () => {
  const { dayTimestamp, groupBy } = parseQuery(useLocation().search);
  return {
    dayTimestamp: String(dayTimestamp ?? getStartOfDayTimestamp()),
    groupBy: String(groupBy ?? GroupBy.ROLE),
  };
};
