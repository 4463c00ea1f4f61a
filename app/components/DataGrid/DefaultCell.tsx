import { useEffect, useRef, useState } from "react";
import { Pressable, TextInput, type TextInputInstance, View } from "react-native";
import { Text } from "../Text";
import { useAppTheme, useDynamicStyleSheet } from "../theme";
import { cellSheet } from "./cellSheet";
import type { CellProps } from "./types";
import { parseInput } from "./values";

/** A text or a number, which can be typed over where its column allows it. */
export const DefaultCell = (props: CellProps) => {
  const { label, type, value, row, editable = false, selected, placeholder = "", transform, onPress } = props;
  const styles = useDynamicStyleSheet(cellSheet);
  const isNumber = type === "number" || type === "integer";
  if (editable && selected) return <Editor {...props} isNumber={isNumber} />;

  const shown = (transform ? transform(value, row) : value) as string | number | null | undefined;
  const content = (
    <Text numberOfLines={1} style={editable && !shown ? styles.placeholder : styles.text}>
      {editable && !shown ? placeholder : shown}
    </Text>
  );
  const style = [styles.content, isNumber && styles.atEnd];
  if (!editable) return <View style={style}>{content}</View>;
  return (
    <Pressable role="button" aria-label={`${label}: ${shown || placeholder}`} onPress={onPress} style={style}>
      {content}
    </Pressable>
  );
};

const Editor = ({
  label,
  type,
  value,
  isNumber,
  onChange,
  onSubmitEditing,
  onBlur,
}: CellProps & { readonly isNumber: boolean }) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(cellSheet);
  const input = useRef<TextInputInstance>(null);
  // What is being typed need not be a number yet. Until somebody types, an open cell follows its row.
  const [text, setText] = useState<string | null>(null);
  useEffect(() => input.current?.focus(), []);
  return (
    <View style={styles.content}>
      <TextInput
        ref={input}
        aria-label={label}
        value={text ?? String((value as string | number | null | undefined) ?? "")}
        onChangeText={(next) => {
          setText(next);
          const parsed = parseInput(type, next);
          if (parsed !== undefined) onChange(parsed);
        }}
        onSubmitEditing={onSubmitEditing}
        onBlur={onBlur}
        submitBehavior="submit"
        keyboardType={type === "number" ? "numeric" : "default"}
        selectionColor={colors.primary}
        style={[styles.input, isNumber && styles.inputAtEnd]}
      />
    </View>
  );
};
