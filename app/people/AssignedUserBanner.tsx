/*
 * Draws a strip with the avatar and name of the person something is assigned to, or nothing when
 * there is nobody. It keeps no state: a press on the avatar goes to the caller's `onPress`.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../components";
import { type AppTheme, useDynamicStyleSheet } from "../components/theme";
import { UserAvatar } from "../components/UserAvatar";
import { getFullName } from "../core/text/names";
import { t } from "../core/translator";

interface File {
  readonly fileURI?: string | null;
}

interface Props {
  readonly assignedPerson?: {
    readonly firstName?: string | null;
    readonly lastName?: string | null;
    /**
     * The small picture is preferred for the avatar, and the full one is used when the thumbnail
     * or its address is null or missing.
     */
    readonly profilePic?: (File & { readonly thumbnail?: File | null }) | null;
  } | null;
  readonly onPress?: () => void;
}

export const AssignedUserBanner = ({ assignedPerson, onPress }: Props) => {
  // Called before the early return, so that the order of hooks stays the same when somebody is
  // assigned later.
  const styles = useDynamicStyleSheet(sheet);
  if (!assignedPerson) return null;
  const { firstName, lastName, profilePic } = assignedPerson;
  return (
    <View style={styles.banner}>
      <UserAvatar
        size={32}
        firstName={firstName}
        lastName={lastName}
        uri={profilePic?.thumbnail?.fileURI ?? profilePic?.fileURI}
        accessibilityLabel={t("Assigned user avatar")}
        onPress={onPress}
      />
      <Text variant="subtitle2" numberOfLines={1} style={styles.text}>
        {t("Assigned to %{person}", { person: getFullName(assignedPerson) })}
      </Text>
    </View>
  );
};

/**
 * The name takes the width left beside the avatar and is cut to one line. The strip can still grow
 * beyond 48 with its content.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    banner: {
      minHeight: 48,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
      backgroundColor: colors.gray100,
    },
    text: { flex: 1 },
  });
