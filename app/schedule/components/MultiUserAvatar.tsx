/*
 * Draws up to three pictures in a square of fixed size, smaller the more people there are, and at
 * most one badge in the corner. The number of people picks the layout from a table, and the people
 * fill its places in order. The whole is hidden from screen readers, so the text around it has to
 * say who is meant.
 */
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, type IconName, useAppTheme } from "../../components";
import { PersonAvatar } from "../../people/PersonAvatar";

/**
 * Taken from the avatar's own props, so that the two types can't drift apart.
 */
export type RequestPerson = ComponentProps<typeof PersonAvatar>["person"];

interface Props {
  readonly avatarPersons: readonly RequestPerson[];
  readonly badgeIconName?: IconName;
  readonly badgeIconBackgroundColor?: string;
}

/** Size and places of the pictures, for one, two and three people. */
const PLACES = [
  { size: 48, places: [{ top: 0, left: 0 }] },
  {
    size: 32,
    places: [
      { top: 0, right: 0 },
      { bottom: 0, left: 0 },
    ],
  },
  {
    size: 24,
    places: [
      { top: 3, left: 3 },
      { top: 9, right: 3 },
      { bottom: 3, left: 9 },
    ],
  },
] as const;

/** The people of a request, with the request's status in the corner. */
export const MultiUserAvatar = ({ avatarPersons, badgeIconName, badgeIconBackgroundColor }: Props) => {
  const { colors } = useAppTheme();
  // One person takes entry 0 and two take entry 1. Five are capped at three and take entry 2, so
  // the first three are drawn at size 24. With nobody the index is -1, which finds nothing, and
  // the fallback draws no pictures. Since there are never more places than people, each place has
  // a person.
  const { size, places } = PLACES[Math.min(avatarPersons.length, PLACES.length) - 1] ?? {
    size: 0,
    places: [],
  };
  // A given badge comes first. The dots, which tell that more than three people are involved,
  // appear only without one, so a request of five people with a status shows the status alone.
  const badge = badgeIconName
    ? { name: badgeIconName, color: colors.surface, behind: badgeIconBackgroundColor }
    : avatarPersons.length > PLACES.length
      ? ({ name: "dots-horizontal", color: colors.textMuted, behind: colors.gray200 } as const)
      : undefined;
  return (
    <View aria-hidden style={styles.square}>
      {places.map((place, index) => (
        <View key={index} style={[styles.avatar, place, { borderColor: colors.surface }]}>
          <PersonAvatar person={avatarPersons[index]!} size={size} />
        </View>
      ))}
      {badge && (
        <View
          testID="badge-icon"
          style={[styles.badge, { borderColor: colors.surface, backgroundColor: badge.behind }]}
        >
          <Icon name={badge.name} size={12} color={badge.color} />
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  square: { width: 52, height: 52 },
  avatar: { position: "absolute", borderWidth: 2, borderRadius: 52 },
  badge: {
    position: "absolute",
    right: 0,
    bottom: 0,
    width: 20,
    height: 20,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 1,
    borderRadius: 10,
  },
});
