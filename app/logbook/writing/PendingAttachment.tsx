/*
 * Draws the attachment of a draft in one of three states: nothing, a loader while the files are
 * being prepared, or a picture that opens the attachment when pressed. The state comes in through
 * `media` and nothing is kept here, so removing goes back through `remove` to the owner of the
 * draft.
 */
import { Keyboard, StyleSheet, View } from "react-native";
import { IconButton, Loader, Text, Touchable } from "../../components";
import { ResolveUriImage } from "../../components/image/ResolveUriImage";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../../components/theme";
import { t } from "../../core/translator";
import { FilmMark } from "../notes/FilmMark";
import { isFilm, useShowAttachment } from "../notes/useShowAttachment";
import type { NoteMediaControls } from "./useNoteMedia";

interface Props extends Pick<NoteMediaControls, "media" | "remove"> {
  /** Its files can't be removed while they are posted. */
  readonly isPosting: boolean;
}

/** The photo or film that goes with what somebody is writing. */
export const PendingAttachment = ({ media, remove, isPosting }: Props) => {
  // Both hooks stand before the early returns, because React needs the same hooks in the same
  // order at each drawing while `media` changes.
  const styles = useDynamicStyleSheet(sheet);
  const show = useShowAttachment();
  if (media === null) return null;
  if (media === "adding")
    return (
      <View style={styles.picture}>
        <Loader />
      </View>
    );
  // Only a prepared attachment gets this far, as null and "adding" have returned above.
  // `thumbnailPath` can still be null: a film whose still could not be made, or a photo kept in
  // full size. That is why a photo is drawn from its own file.
  const { attachmentPath: fileURI, thumbnailPath, fileExtension } = media;
  const isOfFilm = isFilm(media);
  const press = () => {
    // The keyboard may still be up from the text field, so it is put away before the attachment is
    // shown.
    Keyboard.dismiss();
    show({ fileURI, fileExtension });
  };
  const caption = isOfFilm ? t("tap to view video") : t("tap to view image");
  return (
    <View>
      <Text variant="caption" style={styles.caption}>{`(${caption})`}</Text>
      <View>
        <Touchable
          aria-label={isOfFilm ? t("Play video") : t("Show photo")}
          onPress={press}
          style={styles.picture}
        >
          <ResolveUriImage uri={isOfFilm ? thumbnailPath : fileURI} resizeMode="cover" style={styles.fill} />
          {isOfFilm && <FilmMark />}
        </Touchable>
        <View style={styles.corner}>
          <IconButton
            iconName="close"
            accessibilityLabel={t("Remove")}
            disabled={isPosting}
            onPress={remove}
          />
        </View>
      </View>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    caption: { textAlign: "right", color: colors.textMuted },
    picture: {
      height: 100,
      overflow: "hidden",
      borderRadius: layoutMetrics.borderRadius.med,
      backgroundColor: colors.gray100,
    },
    fill: { flex: 1 },
    corner: {
      position: "absolute",
      top: 4,
      right: 4,
      borderRadius: layoutMetrics.touchTarget,
      backgroundColor: colors.surface,
    },
  });
