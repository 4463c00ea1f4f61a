/*
 * Edits an object as JSON text. The value stays a text throughout, and whoever uses it has to
 * parse it.
 */
import { StyleSheet } from "react-native";
import { Field } from "./Field";
import { FormItem } from "./FormItem";
import type { ControlProps } from "./types";

/**
 * The content is wrapped, so that valid JSON such as `null`, `0` or `false` isn't taken for a
 * failure.
 */
const tryParse = (text: string): { readonly content: unknown } | undefined => {
  try {
    return { content: JSON.parse(text) };
  } catch {
    return undefined;
  }
};

/** Takes over only valid JSON, and formats it when somebody leaves the field. */
export const ObjectControl = ({ label, value, onChange }: ControlProps<string>) => (
  <FormItem label={label}>
    <Field
      aria-label={label}
      multiline
      numberOfLines={8}
      autoCapitalize="none"
      autoCorrect={false}
      spellCheck={false}
      value={value}
      onChangeText={(typed) => {
        // Tablets type curly quotation marks.
        const text = typed.replace(/[“”]/, '"');
        // A refused text leaves the value as it was, and the field goes back to it.
        if (tryParse(text)) onChange(text);
      }}
      onBlur={() => {
        const parsed = tryParse(value);
        // For example, {"margin":2} is spread over three lines.
        if (parsed) onChange(JSON.stringify(parsed.content, null, 2));
      }}
      style={styles.text}
    />
  </FormItem>
);

const styles = StyleSheet.create({ text: { textAlignVertical: "top" } });
