import { type ReactElement, type ReactNode, useEffect, useLayoutEffect, useRef, useState } from "react";
import {
  type GestureResponderEvent,
  type LayoutChangeEvent,
  ScrollView,
  type ScrollViewInstance,
  type StyleProp,
  StyleSheet,
  View,
  type ViewInstance,
  type ViewStyle,
} from "react-native";
import { t } from "../core/translator";
import { clock, type TimerHandle } from "../platform/clock";
import { Icon } from "./icon/Icon";
import { type AppTheme, FOCUS_RING_INSIDE, layoutMetrics, useDynamicStyleSheet } from "./theme";
import { motion } from "./theme/motion";

interface Props<Item> {
  readonly items: readonly Item[];
  /** The name of a row's handle for screen readers. */
  readonly getName: (item: Item, place: number) => string;
  /** Draws a row and puts the handle into it, or leaves it out while nothing can be moved. */
  readonly renderRow: (item: Item, handle: ReactElement, place: number) => ReactNode;
  readonly onReorder: (items: readonly Item[]) => void;
  readonly footer?: ReactNode;
  readonly contentContainerStyle?: StyleProp<ViewStyle>;
}

/** The row that somebody holds and moves. */
interface Drag {
  readonly from: number;
  /** The place that the row would get if it were let go now. */
  readonly to: number;
  /** Points by which the row has been moved from its old place. */
  readonly offset: number;
  readonly height: number;
}

/** Points from the upper or lower end of the list. A row that is held so near to it makes the list scroll. */
const EDGE = 64;
const SCROLL_STEP = 12;
const SCROLL_INTERVAL = 16;

const KEYS: Readonly<Record<string, 1 | -1>> = { ArrowUp: -1, ArrowDown: 1 };
const ACTIONS: Readonly<Record<string, 1 | -1>> = { decrement: -1, increment: 1 };

/** A held row changes places with each one that it has half passed. */
const findPlace = (heights: readonly number[], from: number, offset: number): number => {
  const step = Math.sign(offset);
  let place = from;
  let way = Math.abs(offset);
  for (;;) {
    const next = step === 0 ? undefined : heights[place + step];
    if (next === undefined || way <= next / 2) return place;
    way -= next;
    place += step;
  }
};

/** Rows that can be put into another order, by finger or mouse, and with the arrow keys on their handles. */
export const ReorderableList = <Item extends { readonly id: string }>({
  items,
  getName,
  renderRow,
  onReorder,
  footer,
  contentContainerStyle,
}: Props<Item>) => {
  const styles = useDynamicStyleSheet(sheet);
  const list = useRef<ScrollViewInstance>(null);
  const frame = useRef<ViewInstance>(null);
  const view = useRef({ top: 0, height: 0, scrolled: 0 });
  const heights = useRef(new Map<string, number>());
  const handles = useRef(new Map<string, ViewInstance>());
  const movedByKey = useRef<string | null>(null);
  /** In a ref, since several moves can come before the list is drawn again. */
  const held = useRef({ from: 0, to: 0, start: 0, finger: 0 });
  const timer = useRef<TimerHandle>(undefined);
  const [drag, setDrag] = useState<Drag | null>(null);

  const stopScrolling = () => clock.clearInterval(timer.current);
  useEffect(() => stopScrolling, []);
  // A browser takes the focus from what changes its place in the page.
  useLayoutEffect(() => {
    if (movedByKey.current !== null) handles.current.get(movedByKey.current)?.focus();
    movedByKey.current = null;
  }, [items]);

  const move = (from: number, to: number) => {
    const item = items[from];
    if (item && from !== to && to in items) onReorder(items.toSpliced(from, 1).toSpliced(to, 0, item));
  };
  const moveByKey = (from: number, step: 1 | -1) => {
    if (!(from + step in items)) return;
    movedByKey.current = items[from]?.id ?? null;
    move(from, from + step);
  };

  const follow = () => {
    const { from, start, finger } = held.current;
    const offset = finger + view.current.scrolled - start;
    const all = items.map(({ id }) => heights.current.get(id) ?? 0);
    const to = findPlace(all, from, offset);
    held.current.to = to;
    setDrag({ from, to, offset, height: all[from] ?? 0 });
  };
  const scrollAtEdge = () => {
    const { top, height, scrolled } = view.current;
    const { finger } = held.current;
    const step = finger < top + EDGE ? -SCROLL_STEP : finger > top + height - EDGE ? SCROLL_STEP : 0;
    if (step !== 0) list.current?.scrollTo({ y: Math.max(0, scrolled + step), animated: false });
  };
  const take = (from: number, { nativeEvent: { pageY } }: GestureResponderEvent) => {
    held.current = { from, to: from, start: pageY + view.current.scrolled, finger: pageY };
    frame.current?.measureInWindow((_x, top, _width, height) => Object.assign(view.current, { top, height }));
    timer.current = clock.setInterval(scrollAtEdge, SCROLL_INTERVAL);
    follow();
  };
  const drop = () => {
    stopScrolling();
    setDrag(null);
    move(held.current.from, held.current.to);
  };

  /** How far a row is from its place while another one is held. */
  const getShift = (at: number): number => {
    if (!drag) return 0;
    const { from, to, offset, height } = drag;
    if (at === from) return offset;
    if (at > from && at <= to) return -height;
    return at < from && at >= to ? height : 0;
  };
  const renderHandle = (item: Item, at: number) => (
    <View
      ref={(handle) => {
        if (handle) handles.current.set(item.id, handle);
        else handles.current.delete(item.id);
      }}
      role="button"
      tabIndex={0}
      aria-label={t("Move %{name}, %{place} of %{count}", {
        name: getName(item, at),
        place: at + 1,
        count: items.length,
      })}
      accessibilityHint={t("The arrow keys move it up and down.")}
      accessibilityActions={[{ name: "decrement" }, { name: "increment" }]}
      onAccessibilityAction={({ nativeEvent }) => {
        const step = ACTIONS[nativeEvent.actionName];
        if (step) moveByKey(at, step);
      }}
      onKeyDown={(event) => {
        const step = KEYS[event.nativeEvent.key];
        if (!step) return;
        event.preventDefault();
        moveByKey(at, step);
      }}
      onStartShouldSetResponder={() => true}
      // Otherwise the list would take the finger after the first step.
      onResponderTerminationRequest={() => false}
      onResponderGrant={(event) => take(at, event)}
      onResponderMove={({ nativeEvent: { pageY } }) => {
        held.current.finger = pageY;
        follow();
      }}
      onResponderRelease={drop}
      onResponderTerminate={drop}
      style={styles.handle}
    >
      <Icon name="drag-vertical" />
    </View>
  );
  return (
    <View ref={frame} style={styles.list}>
      <ScrollView
        ref={list}
        keyboardShouldPersistTaps="handled"
        scrollEnabled={drag === null}
        scrollEventThrottle={SCROLL_INTERVAL}
        onScroll={({ nativeEvent }) => {
          view.current.scrolled = nativeEvent.contentOffset.y;
          if (drag) follow();
        }}
        contentContainerStyle={contentContainerStyle}
        style={IN_VIEW}
      >
        {items.map((item, at) => (
          <View
            key={item.id}
            onLayout={({ nativeEvent }: LayoutChangeEvent) =>
              heights.current.set(item.id, nativeEvent.layout.height)
            }
            style={[
              { transform: [{ translateY: getShift(at) }] },
              drag && (at === drag.from ? styles.held : MAKING_ROOM),
            ]}
          >
            {renderRow(item, renderHandle(item, at), at)}
          </View>
        ))}
        {footer}
      </ScrollView>
    </View>
  );
};

// A browser scrolls to what gets the focus, and would leave it at the very edge.
const IN_VIEW = { scrollPaddingBlock: EDGE } as object;
const MAKING_ROOM = motion({ transitionProperty: "transform", transitionDuration: "150ms" });

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    list: { flex: 1 },
    held: { zIndex: 1, filter: "drop-shadow(0 6px 12px #00000050)" },
    handle: {
      minWidth: layoutMetrics.touchTarget,
      minHeight: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
      // A mouse that is dragged would select the texts around.
      userSelect: "none",
      ...({ touchAction: "none", cursor: "grab" } as object),
      ...FOCUS_RING_INSIDE,
    },
  });
