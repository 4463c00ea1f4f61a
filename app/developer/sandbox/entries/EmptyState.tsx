/*
 * Shows the empty state in two pages. The first builds one from values that the sandbox hooks
 * supply; the second lays out each drawing and two looks in boxes of fixed size. Both take the
 * drawings from the component's own table, so a drawing added there turns up here without an edit.
 */
import { StyleSheet, View } from "react-native";
import { Button, EmptyState } from "../../../components";
import { useBoolean, useSelect, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import { useIconName } from "../samples/useIconName";
import type { SandboxEntry } from "../types";

const IMAGES = Object.values(EmptyState.IMAGES);

const EmptyStateSandbox = () => {
  const header = useText("Header", "Something went wrong!");
  const caption = useText("Caption", "Try again later.");
  // "none" is a choice of this page and not a drawing. It is turned into undefined before it
  // reaches the component, which then gets the icon without an image.
  const img = useSelect("Image", "none", ["none", ...IMAGES]);
  const icon = useIconName("Material Icon Name", "wifi");
  // While this is false, the child expression yields false, which React renders as nothing.
  const showsChildren = useBoolean("Show children", false);
  return (
    <EmptyState header={header} caption={caption} img={img === "none" ? undefined : img} icon={icon}>
      {showsChildren && <Button>Try Again</Button>}
    </EmptyState>
  );
};

const States = () => (
  <SamplePage>
    <Section row title="Drawings">
      {IMAGES.map((img) => (
        <View key={img} style={styles.tall}>
          <EmptyState img={img} header="No lists scheduled." caption="They appear here when they are due." />
        </View>
      ))}
    </Section>
    <Section row title="Looks">
      <View style={styles.low}>
        <EmptyState mobile icon="calendar" header="For phones" caption="Everything is smaller.">
          <Button>Schedule lists</Button>
        </EmptyState>
      </View>
      <View style={[styles.low, styles.dark]}>
        <EmptyState isDarkMode icon="camera-off-outline" header="On dark" caption="In both themes." />
      </View>
    </Section>
  </SamplePage>
);

/**
 * The black is a literal and not a theme colour, so the dark example keeps its background in
 * either theme.
 */
const styles = StyleSheet.create({
  tall: { width: 280, height: 340 },
  low: { width: 280, height: 280 },
  dark: { backgroundColor: "#000000" },
});

const emptyState: SandboxEntry = {
  name: "Empty State",
  components: { "Empty State Sandbox": EmptyStateSandbox, States },
};

export default emptyState;
