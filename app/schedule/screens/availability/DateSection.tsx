import type { ComponentProps } from "react";
import { Heading } from "../../../components";
import { RelativeDateCard } from "../../components/RelativeDateCard";

interface Props extends ComponentProps<typeof RelativeDateCard> {
  readonly title: string;
}

/** A day under what it means. */
export const DateSection = ({ title, ...card }: Props) => (
  <>
    <Heading level={2} variant="h6">
      {title}
    </Heading>
    <RelativeDateCard {...card} />
  </>
);
