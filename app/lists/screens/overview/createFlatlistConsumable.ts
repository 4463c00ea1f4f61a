import { fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { countDays } from "../../components/listTimes";

interface Due {
  readonly deadlineTimestamp?: number | null;
}

export interface HeaderRow {
  readonly headerText: string;
}

export type Row<List> = HeaderRow | List;

/** The text is made whenever it is read, since it changes at midnight and with the language. */
const createHeader = (read: () => string): HeaderRow => ({
  get headerText() {
    return read();
  },
});

const nameDay = (deadline: number): string => {
  const day = fromSeconds(deadline);
  const days = countDays(day);
  if (days === 0) return t("Today");
  if (days === 1) return t("Tomorrow");
  if (days === -1) return t("Yesterday");
  return day.format("dddd, MMM D");
};

interface Options<List> {
  /** Sorted by deadline. */
  readonly instances: readonly List[];
  readonly noHeader?: boolean;
}

/** Puts a heading above the lists of each day. Lists without a deadline stand last. */
export const createFlatlistConsumable = <List extends Due>({
  instances,
  noHeader = false,
}: Options<List>): readonly Row<List>[] => {
  if (noHeader) return instances;
  const rows: Row<List>[] = [];
  const undated: List[] = [];
  // The limits of a day are computed once per day and not for each list: there can be thousands.
  let [start, end] = [0, -1];
  for (const list of instances) {
    const deadline = list.deadlineTimestamp;
    if (!deadline) {
      undated.push(list);
      continue;
    }
    if (deadline < start || deadline > end) {
      const day = fromSeconds(deadline);
      [start, end] = [day.startOf("day").unix(), day.endOf("day").unix()];
      rows.push(createHeader(() => nameDay(deadline)));
    }
    rows.push(list);
  }
  return undated.length === 0 ? rows : [...rows, createHeader(() => t("No Deadline")), ...undated];
};
