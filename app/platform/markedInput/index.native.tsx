import { useState } from "react";
import { StyleSheet, Text, TextInput } from "react-native";
import type { MarkedInputProps } from "./types";

export type * from "./types";

export const MarkedInput = ({
  parts,
  markColor,
  caret,
  onChangeText,
  onCaretMove,
  onKeyDown: _onKeyDown,
  style,
  ...rest
}: MarkedInputProps) => {
  const text = parts.map((part) => part.text).join("");
  /** The text that the system has last reported to be in the field. */
  const [known, setKnown] = useState("");
  return (
    <TextInput
      {...rest}
      multiline
      // Given only when the text was changed from outside, since a constant `selection` would keep people from moving
      // the caret.
      selection={known === text ? undefined : { start: caret, end: caret }}
      onChangeText={(typed) => {
        setKnown(typed);
        onChangeText(typed);
      }}
      onSelectionChange={({ nativeEvent: { selection } }) => {
        setKnown(text);
        onCaretMove(selection.end);
      }}
      style={[styles.field, style]}
    >
      {parts.map((part, index) => (
        <Text key={index} style={part.isMarked && [styles.mark, { color: markColor }]}>
          {part.text}
        </Text>
      ))}
    </TextInput>
  );
};

const styles = StyleSheet.create({
  field: { flexGrow: 1, textAlignVertical: "top" },
  mark: { fontWeight: "bold" },
});
