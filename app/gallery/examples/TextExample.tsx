/*
 * Draws every text variant, six text colours and every icon, without any state. Variants and icons
 * come from the keys of `typography` and the glyph table, so an entry added there appears here by
 * itself, while the colour roles are listed by hand.
 */
import {
  Icon,
  type IconName,
  Text,
  type TextVariant,
  layoutMetrics,
  typography,
  useAppTheme,
} from "../../components";
import glyphs from "../../components/icon/glyphs.json";
import { Section } from "../Section";

/**
 * Object.keys is typed as returning plain strings, so the casts give the keys back their narrower
 * types.
 */
export const TextExample = () => {
  const { colors } = useAppTheme();
  return (
    <>
      <Section title="Type scale">
        {(Object.keys(typography) as TextVariant[]).map((variant) => (
          <Text key={variant} variant={variant} numberOfLines={1}>
            {variant} Cool soups within two hours
          </Text>
        ))}
      </Section>
      <Section title="Colours of text">
        {(["text", "textMuted", "placeholder", "primary", "error", "disabled"] as const).map((role) => (
          <Text key={role} aria-disabled={role === "disabled"} style={{ color: colors[role] }}>
            {role}
          </Text>
        ))}
      </Section>
      <Section row title="Icons">
        {(Object.keys(glyphs) as IconName[]).map((name) => (
          <Icon key={name} name={name} size={layoutMetrics.icon.lg} accessibilityLabel={name} />
        ))}
      </Section>
    </>
  );
};
