import { useMemo } from "react";
import { useSelector } from "react-redux";
import { useCurrent } from "../../components/useCurrent";
import { nowInSeconds } from "../../core/time";
import type { AssignedItems } from "../rules/assignedItems";
import { selectAssignedItems } from "../state/dashboardStats";

const MINUTE = 60;
const INTERVAL = 10_000;

/** The figures beside people's names. Due times count down while nothing else happens. */
export const useStatistics = () => {
  const found = useSelector(selectAssignedItems);
  const getFigures = () =>
    Object.entries(found).map(([personId, { assignedItems, dueTime }]): [string, AssignedItems] => [
      personId,
      { assignedItems, assignedTime: dueTime && Math.ceil((dueTime - nowInSeconds()) / MINUTE) },
    ]);
  // Compared as text, so that people are sorted again only when a figure has changed.
  const figures = useCurrent(() => JSON.stringify(Object.fromEntries(getFigures())), INTERVAL);
  return useMemo(
    () => ({ assignedItems: JSON.parse(figures) as Readonly<Record<string, AssignedItems>> }),
    [figures],
  );
};
