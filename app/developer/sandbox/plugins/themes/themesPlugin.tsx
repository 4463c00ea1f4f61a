/*
 * Lets the sandbox switch between light, dark or both themes. The provider holds the choice, turns
 * it into a list of themes through THEMES, and shares it by context with the chips in the toolbar.
 * One theme in the list replaces the surrounding theme for everything below, and several leave it
 * as it is. The portal provider sits inside the theme provider, so pop-ups opened below get the
 * same theme.
 */
import { type ReactNode, use, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { PromisePortal, ThemeProvider, useAppTheme } from "../../../../components";
import { useSandbox } from "../../core/Sandbox";
import { Chip } from "../../frame/Chip";
import type { SandboxPlugin, ToolbarGroup } from "../../types";
import { type ThemeChoice, THEMES, ThemesContext } from "./ThemesContext";

interface Options {
  readonly initialTheme?: ThemeChoice;
}

interface Props {
  readonly options?: Options;
  readonly children: ReactNode;
}

/** When only one theme is chosen, the whole sandbox has it, with all pop-ups. */
const ThemesProvider = ({ options, children }: Props) => {
  const present = useAppTheme();
  // The option wins over the present theme, and both are read on the first render only.
  const [choice, setChoice] = useState(options?.initialTheme ?? (present.dark ? "dark" : "light"));
  // An empty list falls back to the present theme. With two themes, one lands in `others`, so the
  // frame keeps the present one.
  const [theme = present, ...others] = THEMES[choice];
  const shown = others.length > 0 ? present : theme;
  const { activeComponent, registerToolbarGroup } = useSandbox();
  useEffect(() => {
    if (activeComponent) registerToolbarGroup(TOOLS);
  }, [activeComponent, registerToolbarGroup]);
  return (
    <ThemesContext value={{ choice, setChoice }}>
      <ThemeProvider value={shown}>
        <View style={[styles.whole, { backgroundColor: shown.colors.background }]}>
          <PromisePortal.Provider>{children}</PromisePortal.Provider>
        </View>
      </ThemeProvider>
    </ThemesContext>
  );
};

/**
 * Called while the module loads, not during a render, so each chip stays the same component type
 * and isn't mounted anew.
 */
const createThemeChip =
  (theme: ThemeChoice, text: string): ToolbarGroup["items"][number]["component"] =>
  ({ style }) => {
    // Without a provider above, the chip is unselected and a press does nothing.
    const themes = use(ThemesContext);
    return (
      <Chip
        text={text}
        isSelected={themes?.choice === theme}
        onPress={() => themes?.setChoice(theme)}
        style={style}
      />
    );
  };

const TOOLS: ToolbarGroup = {
  id: "themes",
  items: [
    { id: "themes-light", component: createThemeChip("light", "Light") },
    { id: "themes-dark", component: createThemeChip("dark", "Dark") },
    { id: "themes-both", component: createThemeChip("both", "Both") },
  ],
};

/** Shows the component in the light theme, the dark one, or both side by side. */
export const themesPlugin = {
  id: "themes",
  provider: ThemesProvider,
  // Returns a copy with the options, so the shared plugin object stays unchanged.
  configure: (options: Options): SandboxPlugin => ({ ...themesPlugin, options }),
};

const styles = StyleSheet.create({ whole: { flex: 1, minHeight: 0 } });
