/*
 * Shows a file as a row with its icon, name, download status and, if wanted, a star. The row keeps
 * no record of selection, star or download itself: these come in as props, and presses go back out
 * through the handlers. Opening and holding belong to the large pressable part, while the star is
 * a separate button beside it.
 */
import { Pressable, type StyleProp, View, type ViewStyle } from "react-native";
import { HOLDABLE, IconButton, Text, useAppTheme, useDynamicStyleSheet, useHold } from "../../components";
import { t } from "../../core/translator";
import { DownloadStatus } from "../../files/downloadStatus";
import type { FileInfo } from "../../files/fileInfo";
import { FileIcon } from "./FileIcon";
import { rowSheet } from "./rowSheet";

interface Props {
  readonly fileInfo: FileInfo;
  readonly isSelected?: boolean;
  readonly starred?: boolean;
  readonly downloadStatus?: DownloadStatus;
  readonly style?: StyleProp<ViewStyle>;
  readonly handleFilePress: () => void;
  readonly handleLongPress?: () => void;
  /** If missing, no star is shown. */
  readonly handleStarPress?: () => void;
}

/**
 * Only a finished download gives no text. A missing status counts as paused, like every status
 * other than the two named here.
 */
const getStatusText = (status: DownloadStatus | undefined): string | null => {
  if (status === DownloadStatus.DOWNLOADED) return null;
  return status === DownloadStatus.DOWLOADING ? t("Downloading") : t("Download paused");
};

export const File = ({
  fileInfo,
  isSelected = false,
  starred = false,
  downloadStatus,
  style,
  handleFilePress,
  handleLongPress,
  handleStarPress,
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(rowSheet);
  // A handler for holding is optional, and the style that marks the row as holdable is added only
  // along with it.
  const hold = useHold(handleLongPress);
  const name = fileInfo.name ?? t("File");
  const status = getStatusText(downloadStatus);
  // The outer view gives up its vertical and left padding because the pressable part inside brings
  // the same row style. This way the padding reacts to presses too. The label leaves out a missing
  // status: "Menu, Downloading, File button" becomes "Menu, File button".
  return (
    <View style={[styles.row, { paddingVertical: 0, paddingLeft: 0 }, isSelected && styles.active, style]}>
      <Pressable
        role="button"
        aria-label={[name, status, t("File button")].filter(Boolean).join(", ")}
        onPress={handleFilePress}
        {...hold}
        style={({ pressed }) => [
          styles.row,
          styles.texts,
          { paddingRight: 0 },
          handleLongPress && HOLDABLE,
          pressed && styles.active,
        ]}
      >
        <FileIcon file={fileInfo} downloadStatus={downloadStatus} />
        <View style={styles.texts}>
          <Text numberOfLines={5}>{name}</Text>
          {status && (
            <Text variant="body2" style={styles.detail}>
              {status}
            </Text>
          )}
        </View>
      </Pressable>
      {handleStarPress && (
        <IconButton
          iconName={starred ? "star" : "star-outline"}
          size={20}
          color={starred ? colors.orange600 : colors.textMuted}
          accessibilityLabel={`${name}, ${t("Star button")}`}
          aria-pressed={starred}
          onPress={handleStarPress}
        />
      )}
    </View>
  );
};
