import { useEffectEvent, useLayoutEffect, useRef } from "react";
import type { ScrollViewInstance, ScrollViewProps, ViewInstance } from "react-native";

/** Points from the end at which somebody reads what is newest. */
const NEAR = 40;

/** The sizes of the content and of the view around it, and how far from the end the row ends. */
const measure = (row: ViewInstance) => {
  const rows = row.parentElement;
  const content = rows?.parentElement?.getBoundingClientRect().height ?? 0;
  const height = rows?.parentElement?.parentElement?.getBoundingClientRect().height ?? 0;
  const end = rows?.lastElementChild?.getBoundingClientRect().bottom ?? 0;
  const fromEnd = Math.min(end - row.getBoundingClientRect().bottom, content - height);
  return { content, height, fromEnd };
};

/**
 * For a view that begins at its end, and stays there while more comes. What somebody reads further up stays where it is. When a
 * field or a keyboard takes room below, all of it moves up. The row that is `answered` there ends right above it.
 */
export const useConversationScroll = (answeredId: string | undefined) => {
  const view = useRef<ScrollViewInstance>(null);
  const answered = useRef<ViewInstance>(null);
  const at = useRef({ content: 0, height: 0, fromEnd: 0 });
  /** Stays in sight, with what is added to it, until somebody scrolls. */
  const shown = useRef<ViewInstance>(null);
  const showEnd = () => {
    shown.current = null;
    view.current?.scrollToEnd({ animated: false });
  };
  // Sizes are told only after the first picture.
  useLayoutEffect(showEnd, []);
  const keepPlace = () => {
    if (shown.current?.isConnected) at.current = measure(shown.current);
    const { content, height, fromEnd } = at.current;
    view.current?.scrollTo({ y: content - height - fromEnd, animated: false });
  };
  const showAnswered = useEffectEvent(() => {
    if (!answered.current) return;
    shown.current = answered.current;
    keepPlace();
  });
  useLayoutEffect(() => showAnswered(), [answeredId]);
  const props: ScrollViewProps = {
    scrollEventThrottle: 16,
    onScroll: ({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) => {
      const { content, height, fromEnd: before } = at.current;
      const isResized =
        Math.abs(contentSize.height - content) > 1 || Math.abs(layoutMeasurement.height - height) > 1;
      // Nobody has scrolled then. Where they were still counts when the new size is told.
      if (isResized) return;
      at.current.fromEnd = content - height - contentOffset.y;
      if (Math.abs(at.current.fromEnd - before) > 1) shown.current = null;
    },
    onLayout: ({ nativeEvent }) => {
      at.current.height = nativeEvent.layout.height;
      keepPlace();
    },
    onContentSizeChange: (_width, content) => {
      const { fromEnd, content: before } = at.current;
      // Once the field is closed, whoever has answered the newest row is at the end again.
      if (!answered.current && fromEnd <= NEAR) shown.current = null;
      const isReadingAbove = !shown.current && fromEnd > NEAR;
      at.current.content = content;
      if (isReadingAbove) at.current.fromEnd = fromEnd + content - before;
      else keepPlace();
    },
  };
  return { view, answered, props, showEnd };
};
