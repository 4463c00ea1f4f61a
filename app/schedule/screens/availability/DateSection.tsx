/*
 * Shows the day of a timestamp as a card, and hands the title and the optional edit action to
 * `Section`.
 */
import { RelativeDateCard } from "../../components/RelativeDateCard";
import { Section } from "./Section";

interface Props {
  readonly title: string;
  readonly timestamp: number;
  readonly onEdit?: () => void;
}

export const DateSection = ({ timestamp, ...section }: Props) => (
  <Section {...section}>
    <RelativeDateCard targetTimestamp={timestamp} />
  </Section>
);
