/*
 * Draws a person's avatar beside their name and, where there is one, a time. The person comes in
 * as plain fields, not as a Relay reference, so the component reads nothing from the store and
 * works inside a note as well as inside a comment. How large the avatar is and how the time is
 * written are left to the caller.
 */
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Text } from "../../components";
import { type AppTheme, useDynamicStyleSheet } from "../../components/theme";
import { getFullName } from "../../people/display";
import { PersonAvatar } from "../../people/PersonAvatar";
import type { NoteAuthor_author$data } from "./__generated__/NoteAuthor_author.graphql";
import { getFormattedDisplayDate } from "./dates";

graphql`
  fragment NoteAuthor_author on Person {
    id
    firstName
    lastName
    profilePic {
      fileURI
      thumbnail {
        fileURI
      }
    }
  }
`;

export interface AuthorLook {
  readonly avatarSize?: number;
  /** Writes a time, given in unix seconds. */
  readonly formatTime?: (seconds: number) => string;
}

interface Props extends AuthorLook {
  /** Needs the fields of the fragment above, spread unmasked. */
  readonly author: Omit<NoteAuthor_author$data, " $fragmentType"> | null | undefined;
  /**
   * Null, undefined and 0 all leave the line with the time out. The fallback to 0 further down is
   * there for the type, as `Boolean()` doesn't narrow it.
   */
  readonly createTimestamp: number | null | undefined;
}

/** Who wrote a note or a comment, and when. */
export const NoteAuthor = ({
  author,
  createTimestamp,
  avatarSize = 40,
  formatTime = getFormattedDisplayDate,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.row}>
      <PersonAvatar person={author ?? {}} size={avatarSize} />
      <View style={styles.texts}>
        <Text variant="subtitle1" style={styles.name}>
          {getFullName(author)}
        </Text>
        {Boolean(createTimestamp) && (
          <Text variant="body2" style={styles.time}>
            {formatTime(createTimestamp ?? 0)}
          </Text>
        )}
      </View>
    </View>
  );
};

/**
 * With a minimum width of 0 a long name can shrink within the row. On the web a flex item
 * otherwise stays as wide as its content needs.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: { flexDirection: "row", alignItems: "center", flexShrink: 1, minWidth: 0, gap: 12 },
    texts: { flexShrink: 1, minWidth: 0 },
    name: { color: colors.primary },
    time: { color: colors.textMuted },
  });
