/*
 * Draws the active component between the layers that plugins add, in one pane or in one pane for
 * each shown theme. Each pane reads its background from the nearest app theme, so the provider
 * around it decides how it looks. Layers fill the pane and let presses through to the component.
 */
import { Suspense } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { PromisePortal, Text, ThemeProvider, useAppTheme } from "../../../components";
import { ErrorBoundary } from "../../../crash/ErrorBoundary";
import { Sample } from "../core/Sample";
import { useSandbox } from "../core/Sandbox";
import { useShownThemes } from "../plugins/themes/ThemesContext";
import type { ActiveComponent, Layer } from "../types";

interface Props {
  readonly activeComponent: ActiveComponent;
}

/** The component with its layers, drawn once for each chosen theme. */
export const ComponentArea = ({ activeComponent }: Props) => {
  const themes = useShownThemes();
  // A single pane gets no provider of its own and uses the theme that already surrounds it.
  if (themes.length === 1) return <Pane activeComponent={activeComponent} isCopy={false} />;
  // With two themes the first pane has isCopy false and the second true, so a sample can tell the
  // original from its repetition. The key is the theme's darkness, so two dark themes could not be
  // shown together.
  return themes.map((theme, index) => (
    <ThemeProvider key={String(theme.dark)} value={theme}>
      <View style={styles.pane}>
        {/* Keeps pop-ups inside the pane, so that they have its theme. */}
        <PromisePortal.Provider>
          <Pane activeComponent={activeComponent} isCopy={index > 0} />
        </PromisePortal.Provider>
      </View>
    </ThemeProvider>
  ));
};

const Pane = ({ activeComponent, isCopy }: Props & { readonly isCopy: boolean }) => {
  const { colors } = useAppTheme();
  // A layer without a level counts as 0 and lies above the component; level -1 lies below it.
  // Later siblings are drawn over earlier ones, so the order in the JSX matters.
  const { layers } = useSandbox();
  // Group and name together form the key of the error boundary. Choosing another component mounts
  // a new boundary, so an error in the last one does not stay on the screen.
  const { group, name, component } = activeComponent;
  return (
    <View style={[styles.pane, { backgroundColor: colors.background }]}>
      {layers.filter(({ level = 0 }) => level < 0).map(drawLayer)}
      {/* The content has the height of the pane. A browser scrolls to anything that is higher. */}
      <ScrollView contentContainerStyle={styles.whole}>
        <ErrorBoundary disableDataDumps key={`${group}/${name}`} componentName={name}>
          <Suspense fallback={<Text>Loading.....</Text>}>
            <Sample component={component} isCopy={isCopy} />
          </Suspense>
        </ErrorBoundary>
      </ScrollView>
      {layers.filter(({ level = 0 }) => level >= 0).map(drawLayer)}
    </View>
  );
};

const drawLayer = ({ id, component: Component }: Layer) => (
  <View key={id} style={styles.layer}>
    <Component />
  </View>
);

const styles = StyleSheet.create({
  pane: { flex: 1, minWidth: 0 },
  whole: { height: "100%" },
  layer: { position: "absolute", inset: 0, pointerEvents: "none" },
});
