/*
 * Keeps a person's filters in React state and in the key-value store. The state starts as null, is
 * filled by a read on mount, and each update changes it at once while the write follows in the
 * background.
 */
import { useEffect, useState } from "react";
import { attempt } from "../../core/async/attempt";
import { STORAGE_KEY } from "../../core/storageKeys";
import { createQueue } from "../../platform/createQueue";
import { keyValue } from "../../platform/keyValue";
import { type DashboardFilters, initialFilters, type UpdateFilters } from "./filters";

const KEY = STORAGE_KEY.WORK_ORDER_FILTER_BY_USER;

/** Filters by the id of the person who has chosen them. */
type StoredFilters = Readonly<Record<string, Partial<DashboardFilters>>>;

const readAll = async (): Promise<StoredFilters> =>
  JSON.parse((await keyValue.get(KEY)) ?? "{}") as StoredFilters;

const inTurn = createQueue();

/**
 * Everybody's filters share one key, so saving one person's means reading all and writing all
 * back. Without the queue, two overlapping saves could lose one of the changes.
 */
const store = (personId: string, filters: DashboardFilters) =>
  attempt("WORK_ORDER_FILTERS_NOT_STORED", () =>
    inTurn(async () => keyValue.set(KEY, JSON.stringify({ ...(await readAll()), [personId]: filters }))),
  );

/** The person's last filters. Null until they have been read. */
export const useFilters = (personId: string): readonly [DashboardFilters | null, UpdateFilters] => {
  const [filters, setFilters] = useState<DashboardFilters | null>(null);
  useEffect(() => {
    const read = async () => {
      let stored: StoredFilters = {};
      await attempt("WORK_ORDER_FILTERS_NOT_READ", async () => void (stored = await inTurn(readAll)));
      // Starting from the initial filters covers a person without an entry, an entry that lacks
      // fields, and a failed read.
      setFilters({ ...initialFilters, ...stored[personId] });
    };
    void read();
  }, [personId]);

  const update: UpdateFilters = (changes) => {
    const next = { ...initialFilters, ...filters, ...changes };
    setFilters(next);
    void store(personId, next);
  };
  return [filters, update];
};
