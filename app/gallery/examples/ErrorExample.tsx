import { useState } from "react";
import { View } from "react-native";
import { Button, EmptyState } from "../../components";
import { ConfirmSent } from "../../crash/ConfirmSent";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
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
      <Section row title="Nothing to show">
        {Object.values(EmptyState.IMAGES).map((img) => (
          <View key={img} style={{ width: 280, height: 340 }}>
            <EmptyState
              img={img}
              header="No lists scheduled."
              caption="They appear here when they are due."
            />
          </View>
        ))}
        <View style={{ width: 280, height: 280 }}>
          <EmptyState mobile icon="calendar" header="For phones" caption="Everything is smaller.">
            <Button>Schedule lists</Button>
          </EmptyState>
        </View>
        <View style={{ width: 280, height: 240, backgroundColor: "#000000" }}>
          <EmptyState isDarkMode icon="camera-off-outline" header="On dark" caption="In both themes." />
        </View>
      </Section>
    </>
  );
};
