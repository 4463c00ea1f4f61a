import type { Dayjs, PluginFunc } from "dayjs";

/** The library's own fields and functions, which its types leave out. */
interface Inner {
  $d: Date;
  readonly $u?: boolean;
  readonly $offset?: number;
  readonly $set: (this: Inner, unit: string, value: number) => Inner;
  readonly startOf: (this: Inner, unit: string, isStart?: boolean) => Inner;
}

const HOUR = 3_600_000;

const minutesOf = (date: Date): number =>
  (date.getMinutes() * 60 + date.getSeconds()) * 1000 + date.getMilliseconds();

/** `after` by the same clock as `before`, if both lie in the same hour of a day. */
const stay = (before: Date, after: Date): Date => {
  const isSameHour =
    before.getHours() === after.getHours() && Math.abs(after.getTime() - before.getTime()) < 2 * HOUR;
  return isSameHour ? new Date(before.getTime() + minutesOf(after) - minutesOf(before)) : after;
};

/** Units that may begin in the second of the two hours. Days and longer ones begin in the first. */
const WITHIN_A_DAY = ["hour", "minute", "second"];

/**
 * In the night on which clocks go back an hour comes twice, and engines take each time that is set in it for one of the first.
 * So the second one's twenty past one would begin its minute an hour before, and a label for four hours would last three.
 */
export const repeatedHour: PluginFunc = (_options, { prototype }) => {
  const { $set, startOf } = prototype as unknown as Inner;
  const isOfDevice = ({ $u, $offset }: Inner) => !$u && $offset === undefined;
  const inner: Pick<Inner, "$set" | "startOf"> = {
    $set(unit, value) {
      const before = new Date(this.$d);
      $set.call(this, unit, value);
      if (isOfDevice(this)) this.$d = stay(before, this.$d);
      return this;
    },
    startOf(unit, isStart) {
      const bound = startOf.call(this, unit, isStart);
      if (isOfDevice(this) && WITHIN_A_DAY.includes(unit)) bound.$d = stay(this.$d, bound.$d);
      return bound;
    },
  };
  Object.assign(prototype as Dayjs, inner);
};
