import { useCallback, useEffect, useRef, useState } from "react";
import type { FlatList } from "react-native";
import { focusById } from "../../../components/focus";
import { logLists } from "../../../core/logging";
import { clock, type TimerHandle } from "../../../platform/clock";

const DELAY = 50;
/** Without getting any further. Each holds up the work for which it waits, so a busy tablet is given more time after it. */
const MOST_TRIES = 40;
/** At least a screen of them. A list can't be scrolled further than its rows are laid out. */
const ROWS_BELOW = 12;

interface Failure {
  readonly averageItemLength: number;
  readonly highestMeasuredFrameIndex: number;
}

/** Brings an item into view, with the row before it, and the focus to it. Far rows are laid out only on the way there. */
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
  /** Rows on the way there are laid out in larger steps. */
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
      // Its row is drawn after the list has come to it.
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
      // A failure is reported before the call returns.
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
  useEffect(() => {
    target.current = initialItemId;
    scroll();
    return () => clock.clearTimeout(timer.current);
  }, [initialItemId, scroll]);

  const onScrollToIndexFailed = useCallback(
    ({ averageItemLength, highestMeasuredFrameIndex }: Failure): void => {
      hasFailed.current = true;
      const before = latest.current.findIndex(({ id }) => id === target.current) - 1;
      if (before <= highestMeasuredFrameIndex)
        list.current?.scrollToIndex({ index: before, animated: false });
      else list.current?.scrollToOffset({ offset: before * averageItemLength, animated: false });
      // A row far down takes many tries, of which each lays out more of the way.
      failures.current = highestMeasuredFrameIndex > reached.current ? 0 : failures.current + 1;
      reached.current = highestMeasuredFrameIndex;
      if (failures.current < MOST_TRIES && scroll()) return setIsOnTheWay(true);
      failures.current = 0;
      logLists.error("ListInstance failed to restore scroll index");
    },
    [scroll],
  );
  return { list, isOnTheWay, scrollToItem, onScrollToIndexFailed };
};
