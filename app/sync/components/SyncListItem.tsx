/*
 * Shows one file of a queue as a row with a thumbnail, a name, details and an icon for its state.
 * It takes a ListedFile that is ready for display and reads nothing from the store but the theme's
 * colours.
 */
import { StyleSheet, View } from "react-native";
import { Icon, Text, useAppTheme } from "../../components";
import { ResolveUriImage } from "../../components/image/ResolveUriImage";
import { Spinner } from "../../components/Spinner";
import { t } from "../../core/translator";
import { type ListedFile, SyncState } from "../state/syncQueue";

/**
 * Fixed for all rows: the thumbnail of 54 fits in, and both texts are cut after one line.
 */
const ROW_HEIGHT = 72;

const StateIcon = ({ status }: Pick<ListedFile, "status">) => {
  const { colors } = useAppTheme();
  if (status === SyncState.Done)
    return <Icon name="check" color={colors.green600} accessibilityLabel={t("Done")} />;
  if (status === SyncState.Error)
    return <Icon name="alert-circle" color={colors.error} accessibilityLabel={t("Failed")} />;
  if (status === SyncState.InProgress)
    return <Spinner aria-label={t("In progress")} color={colors.primary} />;
  // Other states get no icon, and the texts take the space.
  return null;
};

/**
 * The grey square is drawn even without a thumbnail, so that the names of all rows begin at the
 * same place.
 */
export const SyncListItem = ({ name, details, status, thumbnail }: ListedFile) => {
  const { colors } = useAppTheme();
  // The name of a finished file is as muted as its details.
  const color = status === SyncState.Done ? colors.textMuted : colors.text;
  return (
    <View role="listitem" style={[styles.row, { borderBottomColor: colors.divider }]}>
      <View style={[styles.thumbnail, { backgroundColor: colors.gray200 }]}>
        {thumbnail && <ResolveUriImage uri={thumbnail} aria-label={t("Thumbnail")} style={styles.image} />}
      </View>
      <View style={styles.texts}>
        <Text variant="subtitle1" numberOfLines={1} style={{ color }}>
          {name}
        </Text>
        <Text variant="body2" numberOfLines={1} style={{ color: colors.textMuted }}>
          {details}
        </Text>
      </View>
      <StateIcon status={status} />
    </View>
  );
};

/**
 * The zero minWidth lets the texts shrink below their natural width. Without it, a long name could
 * push the state icon out of the row on the web.
 */
const styles = StyleSheet.create({
  row: {
    height: ROW_HEIGHT,
    flexDirection: "row",
    alignItems: "center",
    gap: 16,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
  },
  thumbnail: { width: 54, height: 54, borderRadius: 8, overflow: "hidden" },
  image: { width: "100%", height: "100%" },
  texts: { flex: 1, minWidth: 0 },
});
