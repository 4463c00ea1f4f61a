/*
 * Shows a list of examples and draws the chosen one once for each chosen theme. Two states steer
 * it: the theme choice and the title of the example. On a mobile layout the list and the example
 * take turns, and an empty title brings back the list; otherwise they stand side by side. Each
 * example is drawn inside a theme provider, while the bar and the list stay outside of it.
 */
import { type ComponentType, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import {
  Heading,
  ListItem,
  PromisePortal,
  ThemeProvider,
  darkTheme,
  lightTheme,
  useAppTheme,
  useDimensions,
} from "../components";
import { IconButton } from "../components/IconButton";
import { SegmentedButtonGroup } from "../components/SegmentedButtonGroup";
import { EXAMPLES } from "./examples";

/**
 * Each choice is a list, so that one loop draws a single pane for "light" and two for "both".
 */
const THEMES = { light: [lightTheme], dark: [darkTheme], both: [lightTheme, darkTheme] };
type ThemeChoice = keyof typeof THEMES;
/**
 * The order here is the order of the buttons, and `activeIndex` is found by position in this list.
 */
const CHOICES: readonly { readonly value: ThemeChoice; readonly label: string }[] = [
  { value: "light", label: "Light" },
  { value: "dark", label: "Dark" },
  { value: "both", label: "Both" },
];

interface Props {
  /** The title of an example. */
  readonly initialExample?: string;
  readonly initialTheme?: string;
}

/** Every shared control with its states. Its own words are for developers and stay English. */
export const Gallery = ({ initialExample, initialTheme }: Props) => {
  const { isMobile } = useDimensions();
  // A missing or unknown `initialTheme` matches no choice and falls back by layout. This is
  // decided on the first render only, so a later change of the layout leaves the choice alone.
  const [choice, setChoice] = useState(
    CHOICES.find(({ value }) => value === initialTheme)?.value ?? (isMobile ? "light" : "both"),
  );
  // An empty `initialExample` counts as not given, because of `||`.
  const [title, setTitle] = useState(initialExample || (isMobile ? "" : EXAMPLES[0]?.title));
  // An unknown title finds nothing. Then the heading reads "Controls" and no pane is drawn, but
  // the list is there in both layouts.
  const example = EXAMPLES.find((candidate) => candidate.title === title);
  const menu = (
    <ScrollView style={isMobile ? styles.fill : styles.menu}>
      {EXAMPLES.map((candidate) => (
        <ListItem
          key={candidate.title}
          title={candidate.title}
          selected={candidate === example}
          onPress={() => setTitle(candidate.title)}
        />
      ))}
    </ScrollView>
  );
  // The key of `Pane` is the title, so another example starts with fresh state. The provider's key
  // is the theme's `dark` value, so going from "light" to "both" keeps the light pane and what was
  // entered in it.
  return (
    <PromisePortal.Provider>
      <View style={styles.bar}>
        {isMobile && example && (
          <IconButton iconName="arrow-left" accessibilityLabel="All controls" onPress={() => setTitle("")} />
        )}
        <Heading numberOfLines={1} style={styles.fill}>
          {example?.title ?? "Controls"}
        </Heading>
        <SegmentedButtonGroup
          buttons={CHOICES.map(({ value, label }) => ({ label, onPress: () => setChoice(value) }))}
          activeIndex={CHOICES.findIndex(({ value }) => value === choice)}
          containerStyle={isMobile ? styles.themesBelow : styles.themes}
        />
      </View>
      <View style={styles.row}>
        {(!isMobile || !example) && menu}
        {example &&
          THEMES[choice].map((theme) => (
            <ThemeProvider key={String(theme.dark)} value={theme}>
              <Pane key={example.title} Example={example.component} />
            </ThemeProvider>
          ))}
      </View>
    </PromisePortal.Provider>
  );
};

/** Has pop-ups of its own, so that they take its theme. */
const Pane = ({ Example }: { readonly Example: ComponentType }) => {
  // Read here and not in `Gallery`, which stands above the `ThemeProvider` and would get the
  // colours of the surrounding theme.
  const { colors } = useAppTheme();
  return (
    <View style={[styles.fill, { backgroundColor: colors.background }]}>
      <PromisePortal.Provider>
        <ScrollView contentContainerStyle={styles.pane}>
          <Example />
        </ScrollView>
      </PromisePortal.Provider>
    </View>
  );
};

/**
 * `minWidth: 0` lets a pane become narrower than its content in a browser. Without it, a wide
 * example could take room from the pane beside it.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 8, padding: 8, paddingLeft: 16 },
  themes: { width: 210 },
  themesBelow: { width: "100%" },
  row: { flex: 1, flexDirection: "row" },
  menu: { maxWidth: 240 },
  fill: { flex: 1, minWidth: 0 },
  pane: { flexGrow: 1, padding: 16, gap: 24 },
});
