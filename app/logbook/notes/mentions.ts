import { getId } from "../../core/globalId";
import type { Named } from "../../core/text/names";
import { t } from "../../core/translator";
import { getFullName } from "../../people/display";

interface MentionedPerson extends Named {
  /** Global id. */
  readonly id: string;
}

/** A mention in a stored text has the person's database id, since names can change. */
export const formatMentionId = ({ id }: { readonly id: string }): string => `@[${getId(id)}]`;

const MENTION = /@\[([\da-f]{32})\]/gi;

/** Splits a stored text at its mentions. Every second part is the database id of a mentioned person. */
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

/** A stored text with names in place of the ids. */
export const renderMentionNames = (
  text: string | null | undefined,
  people: readonly MentionedPerson[] | null | undefined,
  formatter?: Formatter,
): string =>
  splitMentions(text)
    .map((part, at) => (at % 2 === 0 ? part : nameMentioned(part, people, formatter)))
    .join("");
