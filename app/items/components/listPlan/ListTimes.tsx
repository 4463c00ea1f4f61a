import { t } from "../../../core/translator";
import { DisplayTime } from "./DisplayTime";
import type { Moment } from "./moment";
import { MomentPicker } from "./MomentPicker";

interface Times {
  /** Unix seconds. */
  readonly displayTimestamp: number;
  readonly deadline: Moment;
  /** Absent for a list that stays until it is done. */
  readonly expire?: Moment;
}

interface Props {
  readonly times: Times;
  readonly onChange: (changes: Partial<Times>) => void;
  /** The list is shown already, so its display time can't be changed. */
  readonly isDisplayed?: boolean;
  /** Unix seconds from which "half an hour" counts; the display time by default. */
  readonly countsFrom?: number;
}

/** The rows that set when a list appears, is due and expires. */
export const ListTimes = ({ times, onChange, isDisplayed, countsFrom }: Props) => {
  const { displayTimestamp, deadline, expire } = times;
  return (
    <>
      <DisplayTime
        displayTimestamp={displayTimestamp}
        disabled={isDisplayed}
        onChange={(time) => onChange({ displayTimestamp: time })}
      />
      <MomentPicker
        canClear
        title={t("Due")}
        icon="alarm"
        from={displayTimestamp}
        countsFrom={countsFrom}
        value={deadline}
        onChange={(moment) => onChange({ deadline: moment })}
      />
      {expire !== undefined && (
        <MomentPicker
          title={t("Expires")}
          icon="clipboard-off-outline"
          from={displayTimestamp}
          countsFrom={countsFrom}
          value={expire}
          onChange={(moment) => onChange({ expire: moment })}
        />
      )}
    </>
  );
};
