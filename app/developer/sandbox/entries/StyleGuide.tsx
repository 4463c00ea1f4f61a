/*
 * Shows the app's design values in three samples: colours, text and icons. The colours, those of
 * the text roles included, are read from the current app theme, so they change with it. Text
 * variants and icon names come from the keys of typography and glyphs.json, so a new variant or
 * glyph appears here without a change to the samples.
 */
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Icon,
  type IconName,
  layoutMetrics,
  Text,
  type TextVariant,
  typography,
  useAppTheme,
} from "../../../components";
import glyphs from "../../../components/icon/glyphs.json";
import { useDoc } from "../docs/useDoc";
import { ColorGroup } from "../samples/ColorGroup";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const ABOUT_COLORS = `# Colours

\`useAppTheme().colors\` has them all.

- **Roles** such as \`text\`, \`surface\` and \`error\` come first: they are right in both themes.
- **Shades** run from 50 to 900. A step has the same weight on the light and on the dark background.
- **A1 to A3** let the background through, for what is selected or pressed.

On any other colour, \`getForegroundColor\` finds the text that can be read, and \`getIconForeground\` the icon that can be
seen.`;

/** Groups shades of a colour by their common name. Colours without shades are those with a role. */
const groupColors = ({ primaryTheme, ...colors }: AppTheme["colors"]) => {
  // The roles are shown first because an object keeps its keys in the order in which they are
  // added.
  const groups: Record<string, Record<string, string>> = { roles: {} };
  for (const [name, color] of Object.entries(colors)) {
    // The A of a see-through shade is not part of the family, so red50 and redA1 both give red. A
    // name that does not match as a whole, such as textMuted, goes to the roles.
    const family = /^([a-z]+)A?\d+$/.exec(name)?.[1] ?? "roles";
    groups[family] = { ...groups[family], [name]: color };
  }
  // primaryTheme is a group already, so it was taken out before the loop. The space in its key
  // keeps it apart from the families, which have small letters only.
  return { ...groups, "primary theme": primaryTheme };
};

const Colors = () => {
  useDoc(ABOUT_COLORS);
  const { colors } = useAppTheme();
  return (
    <SamplePage>
      {Object.entries(groupColors(colors)).map(([name, group]) => (
        <ColorGroup key={name} name={name} colors={group} />
      ))}
    </SamplePage>
  );
};

/**
 * With as const each name can index the theme's colours, and one that the theme lacks does not
 * compile.
 */
const TEXT_ROLES = ["text", "textMuted", "placeholder", "primary", "error", "disabled"] as const;

const Typography = () => {
  const { colors } = useAppTheme();
  return (
    <SamplePage>
      <Section title="Type scale">
        {(Object.keys(typography) as TextVariant[]).map((variant) => (
          <Text key={variant} variant={variant} numberOfLines={1}>
            {variant} Cool soups within two hours
          </Text>
        ))}
      </Section>
      <Section title="Colours of text">
        {TEXT_ROLES.map((role) => (
          <Text key={role} aria-disabled={role === "disabled"} style={{ color: colors[role] }}>
            {role}
          </Text>
        ))}
      </Section>
    </SamplePage>
  );
};

const Icons = () => (
  <SamplePage>
    <View style={styles.icons}>
      {(Object.keys(glyphs) as IconName[]).map((name) => (
        <View key={name} style={styles.icon}>
          <Icon name={name} size={layoutMetrics.icon.lg} />
          <Text variant="caption" style={styles.name}>
            {name}
          </Text>
        </View>
      ))}
    </View>
  </SamplePage>
);

const styles = StyleSheet.create({
  icons: { flexDirection: "row", flexWrap: "wrap", rowGap: 24 },
  icon: { width: 112, alignItems: "center", gap: 4, paddingHorizontal: 4 },
  name: { textAlign: "center" },
});

const styleGuide: SandboxEntry = { name: "Style Guide", components: { Colors, Typography, Icons } };

export default styleGuide;
