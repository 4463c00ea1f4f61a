import { useLocation } from "../../../router";
import { parseQuery } from "../../../router/queryString";
import { GroupBy } from "../../enums";
import { getStartOfDayTimestamp } from "../../model/dates";

/** The calendar's day and grouping from which a shift was opened. The shift's address keeps them for the way back. */
export const useShiftOrigin = () => {
  const { dayTimestamp, groupBy } = parseQuery(useLocation().search);
  return {
    dayTimestamp: String(dayTimestamp ?? getStartOfDayTimestamp()),
    groupBy: String(groupBy ?? GroupBy.ROLE),
  };
};
