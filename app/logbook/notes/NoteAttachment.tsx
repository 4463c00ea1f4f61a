import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "relay-runtime";
import { Touchable } from "../../components";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../../components/theme";
import { t } from "../../core/translator";
import { SmartImage } from "../../files/SmartImage";
import type { NoteAttachment_attachment$data } from "./__generated__/NoteAttachment_attachment.graphql";
import { FilmMark } from "./FilmMark";
import { SmartVideoPlayer } from "./SmartVideoPlayer";
import { isFilm, useShowAttachment } from "./useShowAttachment";

graphql`
  fragment NoteAttachment_attachment on CompanyFile {
    id
    fileURI
    fileExtension
    isUploaded
    thumbnail {
      id
      fileURI
      isUploaded
    }
  }
`;

interface Props {
  /** Needs the fields of the fragment above, spread unmasked. */
  readonly attachment: Omit<NoteAttachment_attachment$data, " $fragmentType"> | null | undefined;
  /** Takes the whole width, so that people see what it is about without a press. A film plays in its place. */
  readonly isWide?: boolean;
}

/** The photo or film of a note or comment. A press shows it larger, or plays it. */
export const NoteAttachment = ({ attachment, isWide = false }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const show = useShowAttachment();
  const [isPlaying, setIsPlaying] = useState(false);
  if (!attachment) return null;
  const isOfFilm = isFilm(attachment);
  // A film without a thumbnail has no picture to show.
  const photo = isOfFilm ? null : attachment;
  if (isWide && isPlaying)
    return (
      <View style={[styles.wide, styles.player]}>
        <SmartVideoPlayer
          fileId={attachment.id}
          fileExtension={attachment.fileExtension}
          uri={attachment.fileURI}
          height={WIDE_HEIGHT}
        />
      </View>
    );
  const picture = isWide && photo ? photo : (attachment.thumbnail ?? photo);
  return (
    <Touchable
      aria-label={isOfFilm ? t("Play video") : t("Show photo")}
      onPress={() => (isWide && isOfFilm ? setIsPlaying(true) : show(attachment))}
      style={isWide ? styles.wide : styles.small}
    >
      <SmartImage
        // Loads the picture again when it has arrived from another device.
        key={picture?.fileURI ?? String(picture?.isUploaded)}
        fileId={picture?.id}
        uri={picture?.fileURI}
        cacheEnabled
        resizeMode="contain"
        // Always shown: the film may be here without its thumbnail, and the player says so when it isn't.
        overlay={isOfFilm ? <FilmMark /> : undefined}
        style={styles.picture}
      />
    </Touchable>
  );
};

const SIZE = 150;
const WIDE_HEIGHT = 200;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    small: { alignSelf: "center", width: SIZE, height: SIZE, borderRadius: layoutMetrics.borderRadius.sm },
    wide: {
      overflow: "hidden",
      height: WIDE_HEIGHT,
      borderRadius: layoutMetrics.borderRadius.med,
      backgroundColor: colors.gray200,
    },
    // A message about a film that can't be played may be higher.
    player: { height: "auto", minHeight: WIDE_HEIGHT },
    picture: { flex: 1 },
  });
