/*
 * Shows badges in their types, colours and sizes, then scheduling badges and an earmark. The
 * colours come from `BADGE_COLORS_SELECTOR`, so an entry added there appears here in both types.
 */
import { StyleSheet, View } from "react-native";
import { useAppTheme } from "../../components";
import { BADGE_COLORS_SELECTOR, Badge } from "../../components/Badge";
import { Earmark } from "../../components/Earmark";
import { SchedulingBadge } from "../../components/SchedulingBadge";
import { Section } from "../Section";

/**
 * Reads the theme itself, so when the gallery shows two panes, each card has the colours of its
 * own.
 */
const EarmarkedCard = () => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.card, { backgroundColor: colors.gray100 }]}>
      <Earmark backgroundColor={colors.error} iconColor={colors.background} iconName="flag" />
    </View>
  );
};

export const BadgeExample = () => (
  <>
    {(["primary", "secondary"] as const).map((type) => (
      <Section key={type} row title={type}>
        {BADGE_COLORS_SELECTOR.map(({ label, value }) => (
          <Badge key={value} label={label} color={value} type={type} />
        ))}
      </Section>
    ))}
    <Section row title="Sizes">
      <Badge size="small" label="Small" />
      <Badge label="Standard" />
      <Badge size="large" label="Large" />
    </Section>
    <Section row title="Candidates for a shift">
      <SchedulingBadge type="FIRST_PERSON" />
      <SchedulingBadge type="LOWEST_COST" />
    </Section>
    <Section title="In the corner of a card">
      <EarmarkedCard />
    </Section>
  </>
);

/**
 * The fixed height gives the card room of its own, and `overflow` cuts off what reaches past the
 * rounded corner.
 */
const styles = StyleSheet.create({ card: { height: 100, overflow: "hidden", borderRadius: 16 } });
