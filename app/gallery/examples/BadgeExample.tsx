import { BADGE_COLORS_SELECTOR, Badge } from "../../components/Badge";
import { SchedulingBadge } from "../../components/SchedulingBadge";
import { Section } from "../Section";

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
  </>
);
