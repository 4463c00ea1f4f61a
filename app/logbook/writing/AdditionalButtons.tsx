import { StyleSheet, View } from "react-native";
import { Button, IconButton, useAppTheme } from "../../components";
import { t } from "../../core/translator";
import type { NoteMediaControls } from "./useNoteMedia";

/** The button that changes a note's flag. */
interface FlagControl {
  /** The note's present flag. A flagged note gets the button "Resolve". */
  readonly flagType?: string | null;
  /** For a new note: it will be flagged when it is posted. */
  readonly isFlagged?: boolean;
  /** The change is being saved. */
  readonly isBusy?: boolean;
  readonly disabled?: boolean;
  readonly onPress: () => void;
}

/** What can be added to a text. */
export interface Additions {
  readonly media: NoteMediaControls;
  readonly flag: FlagControl;
}

interface Props extends Additions {
  readonly flagLabel?: string;
  /** While the text is posted, nothing can be added to it any more. */
  readonly isPosting: boolean;
}

export const AdditionalButtons = ({ media, flag, flagLabel = t("Flag"), isPosting }: Props) => {
  const { colors } = useAppTheme();
  const { flagType, isFlagged, isBusy = false, onPress } = flag;
  const isFlagDisabled = isPosting || flag.disabled;
  return (
    <View style={styles.row}>
      {media.media === null && (
        <>
          <IconButton
            iconName="video"
            color={colors.primary}
            accessibilityLabel={t("Open video modal")}
            disabled={isPosting}
            onPress={() => void media.add({ header: t("Add a video"), options: ["video", "library"] })}
          />
          <IconButton
            iconName="camera"
            color={colors.primary}
            accessibilityLabel={t("Open camera modal")}
            disabled={isPosting}
            onPress={() => void media.add({ header: t("Add a picture"), options: ["camera", "library"] })}
          />
        </>
      )}
      {flagType === "FLAGGED" ? (
        <Button
          asLink
          type="green"
          aria-label={t("Resolve")}
          loading={isBusy}
          disabled={isFlagDisabled}
          onPress={onPress}
        >
          {t("RESOLVE")}
        </Button>
      ) : (
        <IconButton
          iconName={isFlagged || isBusy ? "flag" : "flag-outline"}
          color={colors.error}
          accessibilityLabel={flagLabel}
          aria-pressed={isFlagged}
          disabled={isFlagDisabled}
          onPress={onPress}
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center", gap: 4 } });
