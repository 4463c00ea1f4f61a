/*
 * Makes a component throw on purpose to show the error boundary, and shows the page that confirms
 * a sent report on its own. Pressing the button sets the trigger to null, the next render reads a
 * field from it and throws, and the boundary takes over.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Text } from "../../../components";
import { ConfirmSent } from "../../../crash/ConfirmSent";
import { ErrorBoundary } from "../../../crash/ErrorBoundary";
import type { SandboxEntry } from "../types";

interface Trigger {
  readonly issue: string;
}

const NO_ISSUE: Trigger = { issue: "No Issue" };

/** Fails when its trigger is missing, like most areas that fail. */
const ErrorComponent = ({ trigger }: { readonly trigger: Trigger | null }) => <Text>{trigger!.issue}</Text>;

const Basic = () => {
  // This state lives above the boundary, so it outlasts the failed subtree. onReset has to put
  // NO_ISSUE back: with null left in place, the children would throw again as soon as they were
  // rendered.
  const [trigger, setTrigger] = useState<Trigger | null>(NO_ISSUE);
  return (
    <ErrorBoundary disableDataDumps componentName="Basic Example" onReset={() => setTrigger(NO_ISSUE)}>
      <View style={styles.page}>
        <ErrorComponent trigger={trigger} />
        <Button onPress={() => setTrigger(null)}>Trigger Error</Button>
      </View>
    </ErrorBoundary>
  );
};

const ReportSent = () => <ConfirmSent onContinue={() => {}} />;

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: "center", justifyContent: "center", gap: 16 },
});

const errorBoundary: SandboxEntry = {
  name: "ErrorBoundary",
  components: { Basic, "Report sent": ReportSent },
};

export default errorBoundary;
