/*
 * Draws the text of an item template as a subtitle or as plain text, with a header above it for
 * media, a file button and labels. The record comes from Relay through the shared item fragment,
 * and hidden items are dropped before anything is laid out. The template's displayFileInline flag
 * then decides whether the file button gets the file.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { LabelsButton } from "../../../labels/components/LabelsButton";
import { isItemHidden } from "../../../listEngine/items";
import { ITEM_TYPES } from "../../../listEngine/itemTypes";
import { getTexts } from "../../../listEngine/kit/texts";
import { itemResultFragment, type ItemResultKey } from "../records/itemResultRecord";
import { SubtitleType, TextType } from "./DisplayOnlyTypes";
import { FileWidget } from "./FileWidget";
import { InlineMedia } from "./InlineMedia";

graphql`
  fragment ReadOnlyBaseType_itemResult on ItemResult {
    isDisplayed
    itemTemplate {
      type
      text
      localizedTexts(languageCodes: $languageCodes) {
        languageCode
        localizedText
      }
      backgroundColor
      displayFileInline
    }
  }
`;

interface Props {
  readonly itemResult: ItemResultKey;
  readonly isReadOnly: boolean;
}

/** A heading or paragraph between the items of a list, with its file. */
export const ReadOnlyBaseType = memo(({ itemResult, isReadOnly }: Props) => {
  const item = useFragment(itemResultFragment, itemResult);
  const { itemTemplate } = item;
  // Runs before the check for a missing template, hence the optional chaining.
  const { primary, secondary } = getTexts(itemTemplate?.text, itemTemplate?.localizedTexts);
  // Has to stay below useFragment, as React needs the same hooks on every render.
  if (isItemHidden(item) || !itemTemplate) return null;
  const { companyFile, displayFileInline, backgroundColor, labels } = itemTemplate;
  // Null for an inline file, so that it does not get a button as well. With no labels either, the
  // whole row of buttons is left out.
  const file = displayFileInline ? null : companyFile;
  // Whatever is not a subtitle is drawn as text.
  const Type = itemTemplate.type === ITEM_TYPES.SUBTITLE ? SubtitleType : TextType;
  return (
    <Type
      text={primary}
      altText={secondary}
      backgroundColor={backgroundColor}
      header={
        <>
          <InlineMedia file={companyFile} visible={Boolean(displayFileInline) && !isReadOnly} />
          {(file || Boolean(labels?.length)) && (
            <View style={styles.buttons}>
              <FileWidget file={file} />
              <LabelsButton labels={labels} />
            </View>
          )}
        </>
      }
    />
  );
});

const styles = StyleSheet.create({
  buttons: { flexDirection: "row", alignItems: "center", paddingHorizontal: 8, paddingTop: 8 },
});
