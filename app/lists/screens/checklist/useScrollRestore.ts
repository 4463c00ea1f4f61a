import { useCallback, useEffect, useRef, useState } from "react";
import type { FlatList } from "react-native";
import { logLists } from "../../../core/logging";
import { clock, type TimerHandle } from "../../../platform/clock";

const DELAY = 50;
const MOST_TRIES = 10;

interface Failure {
  readonly index: number;
  readonly averageItemLength: number;
  readonly highestMeasuredFrameIndex: number;
}

/** Opens a list at an item, with the row before it in view too. Far rows are laid out only on the way there. */
export const useScrollRestore = <Item extends { readonly id: string }>(
  items: readonly Item[],
  initialItemId: string | undefined,
) => {
  const list = useRef<FlatList<Item>>(null);
  const timer = useRef<TimerHandle>(undefined);
  const failures = useRef(0);
  const reached = useRef(0);
  /** Rows on the way there are laid out in larger steps. */
  const [isOnTheWay, setIsOnTheWay] = useState(false);
  const latest = useRef(items);
  useEffect(() => {
    latest.current = items;
  });

  const initialScroll = useCallback((): boolean => {
    const index = latest.current.findIndex(({ id }) => id === initialItemId);
    if (index <= 0) return false;
    clock.clearTimeout(timer.current);
    const scroll = () => {
      // A failure is reported before the call returns, and has the last word.
      setIsOnTheWay(false);
      list.current?.scrollToIndex({ index: index - 1, animated: false });
    };
    timer.current = clock.setTimeout(scroll, DELAY);
    return true;
  }, [initialItemId]);
  useEffect(() => {
    initialScroll();
    return () => clock.clearTimeout(timer.current);
  }, [initialScroll]);

  const onScrollToIndexFailed = useCallback(
    ({ index, averageItemLength, highestMeasuredFrameIndex }: Failure): void => {
      list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
      // A row far down takes many tries, of which each lays out more of the way.
      failures.current = highestMeasuredFrameIndex > reached.current ? 0 : failures.current + 1;
      reached.current = highestMeasuredFrameIndex;
      if (failures.current < MOST_TRIES && initialScroll()) return setIsOnTheWay(true);
      failures.current = 0;
      logLists.error("ListInstance failed to restore scroll index");
    },
    [initialScroll],
  );
  return { list, isOnTheWay, onScrollToIndexFailed };
};
