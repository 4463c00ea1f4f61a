import { getId } from "../../core/globalId";
import type { Named } from "../../core/text/names";
import { t } from "../../core/translator";
import { getFullName } from "../../people/display";

interface MentionedPerson extends Named {
  /** Global id. */
  readonly id: string;
}

/** How a text holds somebody, whatever their name will be: by their database id. */
export const formatMentionId = ({ id }: { readonly id: string }): string => `@[${getId(id)}]`;

const MENTION = /@\[([\da-f]{32})\]/gi;

/** The words of a stored text, and at its odd places the database ids of the people who are mentioned between them. */
export const splitMentions = (text: string | null | undefined): readonly string[] =>
  (text ?? "").split(MENTION);

type Formatter = (person: MentionedPerson) => string;

const withAt: Formatter = (person) => `@${getFullName(person)}`;

export const nameMentioned = (
  personId: string,
  people: readonly MentionedPerson[] | null | undefined,
  formatter = withAt,
): string => {
  const person = people?.find(({ id }) => getId(id) === personId);
  return person ? formatter(person) : t("Inactive Person");
};

/** A stored text as people read it. */
export const renderMentionNames = (
  text: string | null | undefined,
  people: readonly MentionedPerson[] | null | undefined,
  formatter?: Formatter,
): string =>
  splitMentions(text)
    .map((part, at) => (at % 2 === 0 ? part : nameMentioned(part, people, formatter)))
    .join("");
