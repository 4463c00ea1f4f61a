import { type RefObject, useEffect, useRef, useState } from "react";
import type { ScrollViewInstance, ViewInstance } from "react-native";

/**
 * Brings the first field that lacks something into view, so that the button of a long form never seems dead. `missing` has
 * the fields from top to bottom, each with whether it lacks something, or its message. `list` is the ref of the ScrollView.
 */
export const useFirstMissing = <Field extends string>(missing: Readonly<Record<Field, unknown>> | null) => {
  const list = useRef<ScrollViewInstance>(null);
  const field = useRef<ViewInstance>(null);
  const [calls, setCalls] = useState(0);
  // Once all is drawn, since the field's message takes room too.
  useEffect(() => {
    const content = list.current?.getInnerViewRef();
    if (calls > 0 && content) field.current?.measureLayout(content, (_x, y) => list.current?.scrollTo({ y }));
  }, [calls]);
  const first = missing && (Object.keys(missing) as Field[]).find((name) => missing[name]);
  return {
    list,
    refOf: (name: Field): RefObject<ViewInstance | null> | null => (name === first ? field : null),
    bringIntoView: () => setCalls((count) => count + 1),
  };
};
