import { Badge } from "../../../components/Badge";
import { type AlertSchedule, getScheduleTypeText } from "./schedules";

/** Whether alerts are off once, or again and again. */
export const ScheduleBadge = ({ schedule }: { readonly schedule: AlertSchedule }) => (
  <Badge
    type="secondary"
    color={schedule.type === "temporary" ? "purple" : "blue"}
    label={getScheduleTypeText(schedule)}
  />
);
