import { useMemo } from "react";
import { useSelector } from "react-redux";
import { useCurrent } from "../../components/useCurrent";
import { nowInSeconds } from "../../core/time";
import { selectAssignedItems } from "../state/dashboardStats";

const MINUTE = 60;

/** The figures beside people's names. What is due comes nearer also when nothing else happens. */
export const useStatistics = () => {
  const found = useSelector(selectAssignedItems);
  const minute = Number(useCurrent(() => String(Math.floor(nowInSeconds() / MINUTE)), MINUTE * 1000));
  return useMemo(() => {
    const assignedItems = Object.entries(found).map(([personId, { assignedItems: count, dueTime }]) => [
      personId,
      {
        assignedItems: count,
        assignedTime: dueTime === null ? null : Math.ceil(dueTime / MINUTE - minute),
      },
    ]);
    return { assignedItems: Object.fromEntries(assignedItems) };
  }, [found, minute]);
};
