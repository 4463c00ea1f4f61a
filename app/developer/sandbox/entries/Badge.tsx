/*
 * Shows badges, once as a single one with controls and once as a set of their types, colours and
 * sizes. The lists of types and sizes serve both, so a new item appears in the controls and in the
 * set. The set ends with two related marks, the scheduling badge and the earmark.
 */
import { StyleSheet, View } from "react-native";
import { useAppTheme } from "../../../components";
import { BADGE_COLORS_SELECTOR, Badge } from "../../../components/Badge";
import { Earmark } from "../../../components/Earmark";
import { SchedulingBadge } from "../../../components/SchedulingBadge";
import { useSelect, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

/**
 * The literal types matter: through them, useSelect gives back exactly what the props of Badge
 * accept, instead of any string.
 */
const TYPES = ["primary", "secondary"] as const;
const SIZES = ["standard", "small", "large"] as const;

const BadgeSandbox = () => {
  const label = useText("Label", "Badge");
  // These options bring their own labels, while the types and sizes below are plain strings and
  // become their own labels.
  const color = useSelect("color", "green", BADGE_COLORS_SELECTOR);
  const type = useSelect("type", "primary", TYPES);
  const size = useSelect("size", "standard", SIZES);
  return (
    <View style={styles.single}>
      <Badge label={label} color={color} type={type} size={size} />
    </View>
  );
};

/**
 * The earmark sits in the corner of a rounded card. The card hides what overflows, so its round
 * corner cuts the mark too.
 */
const EarmarkedCard = () => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.card, { backgroundColor: colors.gray100 }]}>
      <Earmark backgroundColor={colors.error} iconColor={colors.background} iconName="flag" />
    </View>
  );
};

/**
 * One section for each type, with a badge in every colour of the selector.
 */
const States = () => (
  <SamplePage>
    {TYPES.map((type) => (
      <Section key={type} row title={type}>
        {BADGE_COLORS_SELECTOR.map(({ label, value }) => (
          <Badge key={value} label={label} color={value} type={type} />
        ))}
      </Section>
    ))}
    <Section row title="Sizes">
      {SIZES.map((size) => (
        <Badge key={size} size={size} label={size} />
      ))}
    </Section>
    <Section row title="Candidates for a shift">
      <SchedulingBadge type="FIRST_PERSON" />
      <SchedulingBadge type="LOWEST_COST" />
    </Section>
    <Section title="In the corner of a card">
      <EarmarkedCard />
    </Section>
  </SamplePage>
);

const styles = StyleSheet.create({
  single: { margin: 10 },
  card: { height: 100, overflow: "hidden", borderRadius: 16 },
});

const badge: SandboxEntry = { name: "Badge", components: { BadgeSandbox, States } };

export default badge;
