/*
 * Shows the frames that hold other content: a list beside its open item, a set-up page, fading
 * edges around scrolling content, and loaders. Only the first has state, where one title decides
 * what the list, the content and the back button show. The others get fixed props and bounded
 * heights from `styles`.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Button, EmptyState, Heading, ListItem, Loader, Surface, Text, useAppTheme } from "../../components";
import { ConfigurationTemplate } from "../../components/ConfigurationTemplate";
import { GradientEdgeView } from "../../components/GradientEdgeView";
import { LoaderProgressive } from "../../components/LoaderProgressive";
import { ProgressBar } from "../../components/ProgressBar";
import { SideDrawerFrame } from "../../components/SideDrawerFrame";
import { Section } from "../Section";

/**
 * Titles serve as React keys, as the text shown and as the value compared for selection, so they
 * must be unique.
 */
const LISTS = ["Morning opening", "Receiving a delivery", "Closing"];
/**
 * Used twice: as a column in the 220 high frame, where the steps scroll under the footer, and as a
 * horizontal strip, where they run past the left and right edges.
 */
const STEPS = Array.from({ length: 14 }, (_, index) => `Step ${index + 1}`);

export const FrameExample = () => {
  // The footer's gradient takes the theme's surface colour instead of a fixed one, so it follows
  // the theme.
  const { colors } = useAppTheme();
  // Null means that no list is open. Choosing "Closing" marks that row, puts its title in the
  // content and on the back button, and switches `responsiveState` to "SHOW_CONTENT". Going back
  // sets null, which brings back the empty state, the label "Lists" and "SHOW_DRAWER". Deriving
  // all of these from one value keeps them from disagreeing.
  const [open, setOpen] = useState<string | null>(null);
  return (
    <>
      <Section title="A column and what is open of it">
        <Surface style={styles.frame}>
          <SideDrawerFrame
            drawer={LISTS.map((title) => (
              <ListItem key={title} title={title} selected={title === open} onPress={() => setOpen(title)} />
            ))}
            content={open ? <Text style={styles.text}>{open}</Text> : <EmptyState header="Select a list" />}
            responsiveState={open ? "SHOW_CONTENT" : "SHOW_DRAWER"}
            backButtonConfig={{ text: open ?? "Lists", onPress: () => setOpen(null) }}
          />
        </Surface>
      </Section>
      <Section title="Before the application itself">
        <View style={styles.setUp}>
          <ConfigurationTemplate onBack={() => {}} footer={<Button size="large">Continue</Button>}>
            <Heading>Connect this device</Heading>
            <Text>Where there is room, the page is a panel in the middle.</Text>
          </ConfigurationTemplate>
        </View>
      </Section>
      <Section title="Content that fades below a footer, and at the ends of a strip">
        <Surface style={styles.faded}>
          <ScrollView contentContainerStyle={styles.text}>
            {STEPS.map((step) => (
              <Text key={step}>{step}</Text>
            ))}
          </ScrollView>
          <GradientEdgeView color={colors.surface} style={styles.text}>
            <Button size="large">Submit request</Button>
          </GradientEdgeView>
        </Surface>
        <GradientEdgeView isInsideEdge gradientThickness={32} gradientPositions={["left", "right"]}>
          <ScrollView horizontal contentContainerStyle={styles.strip}>
            {STEPS.map((step) => (
              <Text key={step}>{step}</Text>
            ))}
          </ScrollView>
        </GradientEdgeView>
      </Section>
      <Section title="Waiting">
        <View style={styles.loader}>
          <Loader />
        </View>
        <ProgressBar accessibilityLabel="Download" progress={0.4} />
        <ProgressBar accessibilityLabel="Download" />
        <LoaderProgressive durationTimeoutTrigger={1000} />
      </Section>
    </>
  );
};

/**
 * `text` is shared by the opened title, the scrolling column and the gradient footer, so a change
 * of its padding moves all three. `setUp` hides its overflow, so whatever exceeds its 520 is cut
 * off instead of covering the next section.
 */
const styles = StyleSheet.create({
  frame: { height: 280 },
  setUp: { height: 520, overflow: "hidden" },
  faded: { height: 220 },
  text: { padding: 16, gap: 8 },
  strip: { gap: 24, paddingVertical: 8 },
  loader: { height: 64 },
});
