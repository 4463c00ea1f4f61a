/*
 * Chooses the banner's two lines by the current time: a running shift wins, then the nearest
 * future one, then whether there were shifts at all. The shifts may come in any order.
 */
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";

interface Shift {
  readonly startTimestamp?: number | null;
  readonly endTimestamp?: number | null;
}

interface BannerMessages {
  readonly primary: string;
  readonly secondary: string;
}

/** The time left until a shift. It is never rounded up, so that nobody comes late. */
const getTimeUntil = (start: number): string => {
  // From 9:30 to 18:00 are 510 minutes, which makes 8 hours. Under a minute gives 0, with the
  // singular text.
  const minutes = Math.trunc((start - nowInSeconds()) / 60);
  const hours = Math.trunc(minutes / 60);
  if (hours > 0) return t({ one: "%{count} hour", other: "%{count} hours" }, { count: hours });
  return minutes > 1 ? t("%{count} minutes", { count: minutes }) : t("%{count} minute", { count: minutes });
};

/** Two lines about somebody's day, from their shifts. */
export const getBannerMessages = (scheduleShifts: readonly Shift[]): BannerMessages => {
  const now = nowInSeconds();
  const shifts = scheduleShifts.map(({ startTimestamp, endTimestamp }) => ({
    start: startTimestamp ?? 0,
    end: endTimestamp ?? 0,
  }));
  // The start belongs to the shift and the end doesn't: one from 9 to 12 is over at 12 sharp.
  if (shifts.some(({ start, end }) => start <= now && now < end)) {
    return { primary: t("You're awesome!"), secondary: t("Your shift is in progress.") };
  }
  // Without a future start Math.min gets no arguments and returns Infinity, hence the check below.
  const next = Math.min(...shifts.map(({ start }) => start).filter((start) => start > now));
  if (Number.isFinite(next)) {
    const time = getTimeUntil(next);
    return { primary: t("See you soon"), secondary: t("Your next shift starts in %{time}.", { time }) };
  }
  return shifts.length > 0
    ? { primary: t("Thanks for helping"), secondary: t("Your shift is finished.") }
    : { primary: t("Relax and recharge"), secondary: t("You're not scheduled today.") };
};
