import { useEffectEvent, useLayoutEffect, useRef } from "react";
import type { ScrollViewInstance, ScrollViewProps, ViewInstance } from "react-native";

/** Within so many points of the end, people count as reading the newest posts. */
const NEAR = 40;

/** Heights of the content and of the view, and how far above the end of the content the row ends. */
const measure = (row: ViewInstance) => {
  const rows = row.parentElement;
  const content = rows?.parentElement?.getBoundingClientRect().height ?? 0;
  const height = rows?.parentElement?.parentElement?.getBoundingClientRect().height ?? 0;
  const end = rows?.lastElementChild?.getBoundingClientRect().bottom ?? 0;
  const fromEnd = Math.min(end - row.getBoundingClientRect().bottom, content - height);
  return { content, height, fromEnd };
};

/**
 * Scrolls like a chat: begins at the end, and stays there while more comes. What somebody reads further up stays in its
 * place. When a field or keyboard takes room below, everything moves up. The row in `answered` then ends right above
 * the field.
 */
export const useConversationScroll = (answeredId: string | undefined) => {
  const view = useRef<ScrollViewInstance>(null);
  const answered = useRef<ViewInstance>(null);
  const at = useRef({ content: 0, height: 0, fromEnd: 0 });
  /** The row that stays in sight, also while it grows, until somebody scrolls. */
  const shown = useRef<ViewInstance>(null);
  const showEnd = () => {
    shown.current = null;
    view.current?.scrollToEnd({ animated: false });
  };
  // Scrolled here, since the sizes are only reported after the first frame.
  useLayoutEffect(showEnd, []);
  const keepPlace = () => {
    // After a comment on the newest post, the closed field leaves people at the end again. Checked before anything is
    // measured, since a new post may already stand below.
    if (!answered.current && at.current.fromEnd <= NEAR) shown.current = null;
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
      // A new size also causes this event. The place before it is needed when the size is reported, so it is kept.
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
      const isReadingAbove = !shown.current && fromEnd > NEAR;
      at.current.content = content;
      if (isReadingAbove) at.current.fromEnd = fromEnd + content - before;
      else keepPlace();
    },
  };
  return { view, answered, props, showEnd };
};
