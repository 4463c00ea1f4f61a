import { t } from "../../../core/translator";
import { DisplayTime } from "./DisplayTime";
import type { Moment } from "./moment";
import { MomentPicker } from "./MomentPicker";

interface Times {
  /** Unix seconds. */
  readonly displayTimestamp: number;
  readonly deadline: Moment;
  /** Not given where a list stays until it is done. */
  readonly expire?: Moment;
}

interface Props {
  readonly times: Times;
  readonly onChange: (changes: Partial<Times>) => void;
  /** It is there already, and since when can't be changed. */
  readonly isDisplayed?: boolean;
  /** From when on "half an hour" is counted, in unix seconds. Without it from when on the list is there. */
  readonly countsFrom?: number;
}

/** From when to when a list is there, and until when it is to be done. */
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
