import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from "react";
import { StyleSheet, Text, TextInput, type TextInputInstance, type TextStyle, View } from "react-native";
import type { MarkedInputProps } from "./types";

export type * from "./types";

const setCaret = (field: unknown, caret: number): void =>
  (field as HTMLTextAreaElement).setSelectionRange(caret, caret);

/** Writes as if somebody had typed it, so that the browser's Undo knows of it. */
const write = (field: HTMLTextAreaElement, text: string, caret: number): void => {
  if (document.activeElement !== field) {
    field.value = text;
    return;
  }
  field.select();
  // `execCommand` is deprecated, and the one way to do it.
  if (text === "") document.execCommand("delete");
  else document.execCommand("insertText", false, text);
  setCaret(field, caret);
};

/** A browser that translates the page replaces its texts, and React fails to put new parts between those that are gone. */
const keepTexts = (layer: object | null): void => {
  if (layer) Object.assign(layer, { translate: false });
};

/**
 * A browser's field has one style for all of its text. A second text lies exactly on it, of which only the marks are seen,
 * and gives both their height. Truly bold letters would be wider, so these have a thicker line.
 */
export const MarkedInput = ({
  ref,
  parts,
  markColor,
  caret,
  onChangeText,
  onCaretMove,
  onKeyDown,
  style,
  ...rest
}: MarkedInputProps) => {
  const field = useRef<TextInputInstance>(null);
  useImperativeHandle(ref, () => field.current as TextInputInstance);
  const text = parts.map((part) => part.text).join("");
  const [initialText] = useState(text);
  const putCaret = useEffectEvent(() => setCaret(field.current, caret));
  // A browser would put the caret before the first letter.
  useLayoutEffect(() => putCaret(), []);
  const isWriting = useRef(false);
  useLayoutEffect(() => {
    const element = field.current as unknown as HTMLTextAreaElement;
    if (element.value === text) return;
    isWriting.current = true;
    write(element, text, caret);
    isWriting.current = false;
  });
  return (
    <View style={styles.place}>
      <TextInput
        {...rest}
        ref={field}
        multiline
        defaultValue={initialText}
        onChangeText={(typed) => !isWriting.current && onChangeText(typed)}
        onSelectionChange={({ nativeEvent: { selection } }) => onCaretMove(selection.end)}
        onKeyPress={onKeyDown as never}
        style={[style, styles.field]}
      />
      <Text ref={keepTexts} aria-hidden style={[style, styles.layer]}>
        {parts.map((part, index) => (
          <Text key={index} style={part.isMarked && [styles.mark, { color: markColor }]}>
            {part.text}
          </Text>
        ))}
        {/* Gives a last line without letters its height. */}
        {"\u200B"}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({
  place: { flexGrow: 1 },
  field: { position: "absolute", inset: 0, height: "100%", overflow: "hidden", outlineWidth: 0 },
  layer: {
    flexGrow: 1,
    color: "transparent",
    pointerEvents: "none",
    userSelect: "none",
    // Gives each line a direction of its own, as a field does.
    ...({ unicodeBidi: "plaintext", forcedColorAdjust: "none" } as TextStyle),
  },
  mark: { WebkitTextStroke: "0.6px" } as TextStyle,
});
