import { startTransition, useCallback, useEffect, useLayoutEffect, useRef, useState } from "react";
import type { FlatList } from "react-native";
import { focusById } from "../../../components/focus";
import { logLists } from "../../../core/logging";
import { clock, type TimerHandle } from "../../../platform/clock";

const DELAY = 50;
/**
 * How many tries in a row may bring no progress. After each, a busy tablet gets more time, since a try holds up its
 * work.
 */
const MOST_TRIES = 40;
/** Rows laid out below the item, at least a screen of them: a list can't be scrolled further than its rows reach. */
const ROWS_BELOW = 12;

interface Failure {
  readonly averageItemLength: number;
  readonly highestMeasuredFrameIndex: number;
}

/**
 * Scrolls an item into view below the row before it, and moves the focus to it. Rows far down are laid out on the way.
 */
export const useItemScroll = <Item extends { readonly id: string }>(
  items: readonly Item[],
  /** The item at which the list opens. */
  initialItemId: string | undefined,
) => {
  const list = useRef<FlatList<Item>>(null);
  const timer = useRef<TimerHandle>(undefined);
  const target = useRef<string>(undefined);
  const hasFailed = useRef(false);
  const failures = useRef(0);
  const reached = useRef(0);
  /** While the list scrolls to a far row, it lays out more rows at a time. */
  const [isOnTheWay, setIsOnTheWay] = useState(false);
  const latest = useRef(items);
  useEffect(() => {
    latest.current = items;
  });

  const focusItem = useCallback((): void => {
    let tries = 0;
    const attempt = () => {
      tries += 1;
      if (target.current === undefined || focusById(target.current) || tries === MOST_TRIES) return;
      // The item's row is drawn only after the list has scrolled there.
      timer.current = clock.setTimeout(attempt, DELAY);
    };
    attempt();
  }, []);

  const scroll = useCallback((): boolean => {
    const index = latest.current.findIndex(({ id }) => id === target.current);
    if (index === 0) focusItem();
    if (index <= 0) return false;
    clock.clearTimeout(timer.current);
    const delay = DELAY * (1 + failures.current);
    timer.current = clock.setTimeout(() => {
      setIsOnTheWay(false);
      hasFailed.current = false;
      const lastNeeded = Math.min(index + ROWS_BELOW, latest.current.length - 1);
      // `onScrollToIndexFailed` is called within this call, so `hasFailed` is up to date after it.
      list.current?.scrollToIndex({ index: lastNeeded, animated: false });
      if (!hasFailed.current) list.current?.scrollToIndex({ index: index - 1, animated: false });
      if (!hasFailed.current) focusItem();
    }, delay);
    return true;
  }, [focusItem]);

  const scrollToItem = useCallback(
    (id: string | undefined): void => {
      target.current = id;
      if (!scroll()) list.current?.scrollToOffset({ offset: 0, animated: false });
    },
    [scroll],
  );

  /** Index of the item at which the list is about to open. */
  const [opensAt, setOpensAt] = useState(() => items.findIndex(({ id }) => id === initialItemId));
  // Scrolled before the first frame: a row that moves away later is easily missed, and another one tapped.
  useLayoutEffect(() => {
    const content = list.current?.getNativeScrollRef()?.firstElementChild;
    // The list's header comes before the rows.
    const rowBefore = opensAt > 0 && content?.children[opensAt];
    if (!rowBefore) return;
    const offset = rowBefore.getBoundingClientRect().top - content.getBoundingClientRect().top;
    list.current?.scrollToOffset({ offset, animated: false });
  }, [opensAt]);
  useEffect(() => {
    const item = latest.current[opensAt];
    if (item) {
      focusById(item.id);
      // Effects run again when the list was out of sight. By then people may have scrolled on.
      startTransition(() => setOpensAt(-1));
    }
  }, [opensAt]);
  useEffect(() => () => clock.clearTimeout(timer.current), []);

  const onScrollToIndexFailed = useCallback(
    ({ averageItemLength, highestMeasuredFrameIndex }: Failure): void => {
      hasFailed.current = true;
      const before = latest.current.findIndex(({ id }) => id === target.current) - 1;
      if (before <= highestMeasuredFrameIndex)
        list.current?.scrollToIndex({ index: before, animated: false });
      else list.current?.scrollToOffset({ offset: before * averageItemLength, animated: false });
      // Each try lays out more rows, so only those without any progress count.
      failures.current = highestMeasuredFrameIndex > reached.current ? 0 : failures.current + 1;
      reached.current = highestMeasuredFrameIndex;
      if (failures.current < MOST_TRIES && scroll()) return setIsOnTheWay(true);
      failures.current = 0;
      logLists.error("ListInstance failed to restore scroll index");
    },
    [scroll],
  );
  /** The list can open at an item only if it draws all rows down to it at once. */
  const firstRows = opensAt > 0 ? opensAt + ROWS_BELOW : undefined;
  return { list, firstRows, isOnTheWay, scrollToItem, onScrollToIndexFailed };
};
