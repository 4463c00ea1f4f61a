import { useState } from "react";
import { View } from "react-native";
import { Button, ErrorBoundary } from "../..";
import { ConfirmSent } from "../../errorBoundary/ConfirmSent";
import { Section } from "../Section";

const Failing = ({ fails }: { readonly fails: boolean }) => {
  if (fails) throw new Error("Cannot read properties of undefined (reading 'name')");
  return null;
};

export const ErrorExample = () => {
  const [fails, setFails] = useState(false);
  return (
    <>
      <Section title="An area that cannot be drawn">
        <Button onPress={() => setFails(true)}>Trigger Error</Button>
        <View style={{ height: 620 }}>
          <ErrorBoundary disableDataDumps componentName="Basic Example" onReset={() => setFails(false)}>
            <Failing fails={fails} />
          </ErrorBoundary>
        </View>
      </Section>
      <Section title="After its report was sent">
        <View style={{ height: 360 }}>
          <ConfirmSent onContinue={() => {}} />
        </View>
      </Section>
    </>
  );
};
