import { StyleSheet } from "react-native";
import { Field } from "./Field";
import { FormItem } from "./FormItem";
import type { ControlProps } from "./types";

const tryParse = (text: string): { readonly content: unknown } | undefined => {
  try {
    return { content: JSON.parse(text) };
  } catch {
    return undefined;
  }
};

/** Takes only what is JSON, and sets it in order when somebody has done with it. */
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
        // Tablets type it curly.
        const text = typed.replace(/[“”]/, '"');
        if (tryParse(text)) onChange(text);
      }}
      onBlur={() => {
        const parsed = tryParse(value);
        if (parsed) onChange(JSON.stringify(parsed.content, null, 2));
      }}
      style={styles.text}
    />
  </FormItem>
);

const styles = StyleSheet.create({ text: { textAlignVertical: "top" } });
