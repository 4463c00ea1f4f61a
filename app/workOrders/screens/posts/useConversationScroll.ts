import { useLayoutEffect, useRef } from "react";
import type { ScrollViewInstance, ScrollViewProps } from "react-native";

/** Points from the end at which somebody reads what is newest. */
const NEAR = 40;

/**
 * For a view that begins at its end, and stays there while more comes. What somebody reads further up stays where it is. When a
 * field or a keyboard takes room below, all of it moves up.
 */
export const useConversationScroll = () => {
  const view = useRef<ScrollViewInstance>(null);
  const at = useRef({ content: 0, height: 0, fromEnd: 0 });
  const showEnd = () => view.current?.scrollToEnd({ animated: false });
  // Sizes are told only after the first picture.
  useLayoutEffect(showEnd, []);
  const keepPlace = () => {
    const { content, height, fromEnd } = at.current;
    view.current?.scrollTo({ y: content - height - fromEnd, animated: false });
  };
  const props: ScrollViewProps = {
    scrollEventThrottle: 16,
    onScroll: ({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) => {
      const { content, height } = at.current;
      const isResized =
        Math.abs(contentSize.height - content) > 1 || Math.abs(layoutMeasurement.height - height) > 1;
      // Nobody has scrolled then. Where they were still counts when the new size is told.
      if (!isResized) at.current.fromEnd = content - height - contentOffset.y;
    },
    onLayout: ({ nativeEvent }) => {
      at.current.height = nativeEvent.layout.height;
      keepPlace();
    },
    onContentSizeChange: (_width, content) => {
      const { fromEnd, content: before } = at.current;
      const isReadingAbove = fromEnd > NEAR;
      at.current.content = content;
      if (isReadingAbove) at.current.fromEnd = fromEnd + content - before;
      else keepPlace();
    },
  };
  return { view, props, showEnd };
};
