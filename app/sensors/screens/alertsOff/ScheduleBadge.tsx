import { Badge } from "../../../components/Badge";
import { type AlertSchedule, getScheduleTypeText } from "./schedules";

/** Says whether alerts are off once or repeatedly. */
export const ScheduleBadge = ({ schedule }: { readonly schedule: AlertSchedule }) => (
  <Badge
    type="secondary"
    color={schedule.type === "temporary" ? "purple" : "blue"}
    label={getScheduleTypeText(schedule)}
  />
);
