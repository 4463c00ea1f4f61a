/*
 * Shows an alert's priority as a coloured badge: red for `ALERT`, yellow for any other type.
 */
import { Badge } from "../../../components/Badge";
import { getPriorityText, type Urgency } from "../../alertTexts";

interface Props {
  readonly event: Urgency;
}

export const SeverityBadge = ({ event }: Props) => (
  <Badge
    type="secondary"
    color={event.alertType === "ALERT" ? "red" : "yellow"}
    label={getPriorityText(event)}
  />
);
