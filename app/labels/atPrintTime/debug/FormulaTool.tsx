/*
 * Evaluates the typed formula at every render and keeps nothing but its text, so the result
 * follows both the typing and the render context.
 */
import { useState } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { Text, TextInput } from "../../../components";
import type { RenderContext } from "../../../rendering/values/RenderContext";
import { useRenderContext } from "./useRenderContext";

/** The result of a formula, or the reason why it has none. */
const evaluate = (context: RenderContext, formula: string): { value: string; error?: string } => {
  const value = context.tryEvaluate(formula);
  // Zero, false and an empty text are results as well, so only undefined counts as a failure.
  if (value !== undefined) return { value: String(value) };
  // The errors of the context may include those of other formulas, so the one with exactly this
  // text is looked for. If there is none, the result stays empty without a message.
  const failure = context.getErrors().find(({ details }) => details.formula === formula);
  return { value: "", error: failure?.details.message };
};

/** Tries a formula with what is entered now. */
export const FormulaTool = () => {
  const context = useRenderContext();
  const [formula, setFormula] = useState("");
  const { value, error } = evaluate(context, formula);
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      <TextInput
        label="Formula"
        placeholder="Enter a formula"
        autoCapitalize="none"
        autoCorrect={false}
        value={formula}
        onChangeText={setFormula}
      />
      <Text variant="caption">It begins with =, as in a label's settings. Other text stays as it is.</Text>
      <TextInput label="Result" readOnly value={value} error={error} />
    </ScrollView>
  );
};

const styles = StyleSheet.create({ page: { padding: 16, gap: 8 } });
