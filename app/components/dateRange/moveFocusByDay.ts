import type { KeyDownEvent } from "react-native";
import { formatInTwoDigitString } from "../../core/time/durations";

const DAYS: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 };

/** The arrow keys go from day to day, also into the next month. Only a browser has a focus that they can move. */
export const moveFocusByDay = (event: KeyDownEvent): void => {
  const days = DAYS[event.nativeEvent.key];
  if (days === undefined || typeof document === "undefined") return;
  const id = document.activeElement?.getAttribute("data-testid") ?? "";
  const [, year, month, day] = /^month-(\d+)-(\d+)-01-day-(\d+)$/.exec(id) ?? [];
  if (!day) return;
  event.preventDefault();
  const next = new Date(Number(year), Number(month) - 1, Number(day) + days);
  const nextId = `month-${next.getFullYear()}-${formatInTwoDigitString(next.getMonth() + 1)}-01-day-${next.getDate()}`;
  document.querySelector<HTMLElement>(`[data-testid="${nextId}"]`)?.focus();
};
