/*
 * Previews two display-only kinds of item, text and subtitle, with the same controls. useItem
 * calls the control hooks and returns a set of props, which each component spreads onto its own
 * kind of item.
 */
import { StyleSheet } from "react-native";
import { ResolvedImage } from "../../../components/image/ResolvedImage";
import { SubtitleType, TextType } from "../../../items/components/item/DisplayOnlyTypes";
import { useBoolean, useText } from "../declarations";
import { PICTURE } from "../samples/pictures";
import { useThemeColor } from "../samples/useThemeColor";
import type { SandboxEntry } from "../types";

/** The controls and props that both kinds of items have. */
const useItem = (text: string, altText: string) => {
  // The picture needs this switch on and the read-only switch off. Otherwise header is false,
  // which React draws as nothing.
  const isMediaInline = useBoolean("Display media inline?", false);
  // The keys are labels and the values are names of theme colours; the default is given as a
  // value, not as a label.
  const backgroundColor = useThemeColor("Background color", "white1", {
    Red: "red500",
    Green: "green500",
    Blue: "blue500",
    Yellow: "yellow500",
    White: "white1",
    Black: "black1",
  });
  const isReadOnly = useBoolean("Is read-only? (ie. History mode)", false);
  return {
    backgroundColor,
    text: useText("Text", text),
    altText: useText("Alternate text", altText),
    // Finished lists show a button for the file in place of the file.
    header: isMediaInline && !isReadOnly && (
      <ResolvedImage uri={PICTURE} accessibilityLabel="Media of the item" style={styles.media} />
    ),
  };
};

const TextItemSandbox = () => <TextType {...useItem("My Text item", "Mi artículo de texto")} />;

const SubtitleItemSandbox = () => (
  <SubtitleType {...useItem("My Subtitle item", "Mi artículo de subtitulo")} />
);

const styles = StyleSheet.create({ media: { height: 180, margin: 16 } });

const listItems: SandboxEntry = {
  name: "List Items",
  components: { TextItemSandbox, SubtitleItemSandbox },
};

export default listItems;
