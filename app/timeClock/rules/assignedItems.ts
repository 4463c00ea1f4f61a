// How the table of people shows the checklist items that somebody has to answer. Times are minutes until the next one
// is due.

import { t } from "../../core/translator";

export interface AssignedItems {
  readonly assignedItems?: number | null;
  /** Negative once the item is late. */
  readonly assignedTime?: number | null;
}

interface AlertSettings {
  /** In minutes. */
  readonly taskDueAlertWindow?: number | null;
}

// Names of colours in the theme.
export const OK_COLOR = "secondary";
export const WARNING_COLOR = "yellow800";
export const OVERDUE_COLOR = "error";

type TextAndColor = readonly [
  text: string,
  color: typeof OK_COLOR | typeof WARNING_COLOR | typeof OVERDUE_COLOR,
];

const STANDARD_WINDOW = 15;
const HOUR = 60;
const DAY = 24 * HOUR;

const isOverdue = (minutes: number): boolean => minutes <= 0;

const isWarning = (minutes: number, { taskDueAlertWindow }: AlertSettings): boolean =>
  minutes > 0 && minutes <= (taskDueAlertWindow || STANDARD_WINDOW);

const getColor = (minutes: number | null | undefined, settings: AlertSettings): TextAndColor[1] => {
  if (minutes == null) return OK_COLOR;
  if (isOverdue(minutes)) return OVERDUE_COLOR;
  return isWarning(minutes, settings) ? WARNING_COLOR : OK_COLOR;
};

/** A time as "2d", "1h 30m" or "45m", whether it is left or has passed. */
export const formatTime = (time: number): string => {
  const minutes = Math.abs(Math.trunc(time));
  if (minutes >= DAY) return t("%{count}d", { count: Math.floor(minutes / DAY) });
  const rest = t("%{count}m", { count: minutes % HOUR });
  if (minutes >= HOUR) return `${t("%{count}h", { count: Math.floor(minutes / HOUR) })} ${rest}`;
  return minutes === 1 ? `<${rest}` : rest;
};

export const formatAssignedItems = (
  { assignedItems, assignedTime }: AssignedItems,
  settings: AlertSettings,
): TextAndColor => [assignedItems ? String(assignedItems) : "", getColor(assignedTime, settings)];

export const formatAssignedTime = (
  { assignedTime }: AssignedItems,
  settings: AlertSettings,
): TextAndColor => [assignedTime == null ? "" : formatTime(assignedTime), getColor(assignedTime, settings)];
