/*
 * Builds the whole row of an item: an inline file, the question with its remarks and chips, the
 * control for its type, then photos, notes and a notice about a failed save, and last the line
 * with assignment and points. The item type picks the control, which gets the caller's props plus
 * what the row works out itself. Answers leave through a single function, onResultChanged, shared
 * by the control, the photos and the retry. The row keeps no answer of its own; it draws what the
 * item result and the unsaved state say.
 */
import { createElement, type ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { FOCUS_RING_INSIDE, Text, TEXT_SCALE } from "../../../components";
import { type AppTheme, useDimensions, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";
import { LabelsButton } from "../../../labels/components/LabelsButton";
import { getPoints } from "../../../listEngine/counts/scores";
import { shouldDisplayScore } from "../../../listEngine/counts/visibility";
import { ITEM_TYPES } from "../../../listEngine/itemTypes";
import { getTexts } from "../../../listEngine/kit/texts";
import { getMarkText } from "../../../listEngine/markText";
import { AppendedNotes } from "../../../logbook/notes/AppendedNotes";
import type { CommitChange } from "../../saving/types";
import { useUnsavedState } from "../../saving/unsavedAnswers";
import { getItemTypeComponent } from "../itemTypes";
import { PhotosBeside } from "../itemTypes/Photos";
import type { ItemControlProps } from "../itemTypes/types";
import { AssignmentCompletionBar } from "./AssignmentCompletionBar";
import { FileWidget } from "./FileWidget";
import { InlineMedia } from "./InlineMedia";
import { SensorMeasurementInfo } from "./SensorMeasurementInfo";
import { UnsavedAnswerNotice } from "./UnsavedAnswerNotice";

// Covers what the row and its helpers read, such as the texts, the marks and the scores behind
// getPoints. The notes are unmasked, so their fields can be read directly from the item result.
graphql`
  fragment ItemResult_itemResult on ItemResult {
    id
    completionTimestamp
    updateTimestamp
    isMarkedNA
    resultDouble
    resultItemOption {
      id
    }
    notes {
      ...AppendedNotes_note @relay(mask: false)
    }
    itemTemplate {
      type
      text
      localizedTexts(languageCodes: $languageCodes) {
        languageCode
        localizedText
      }
      isRequired
      naType
      displayFileInline
      displayOptionsInline
      itemScores {
        id
        resultDouble
        score
        itemOption {
          id
        }
      }
    }
  }
`;

// The permissions and the two score settings belong to the question of who may see points, which
// shouldDisplayScore answers for the signed-in person.
graphql`
  fragment ItemResult_listInstance on ListInstance {
    completionTimestamp
    shouldUseForScoring
    assignedPerson {
      id
    }
    sourceItemResult {
      itemTemplate {
        naType
      }
    }
    listTemplate {
      id
      assignedCanSeeScore
      manageCanSeeScore
      canShareAll
      listPermissions {
        id
        role {
          id
        }
        hasPermissionComplete
        hasPermissionManage
      }
    }
  }
`;

/**
 * The row supplies these to the control itself. Leaving them out of Props keeps a caller from
 * passing a value that the row would override.
 */
type FromRow = "commit" | "isSaving" | "hasPendingCorrectiveAction" | "promptText" | "onPress";

/**
 * The rest are the control's own props, so whatever a new control needs can be added to
 * ItemControlProps and passes through the row untouched.
 */
interface Props extends Omit<ItemControlProps, FromRow> {
  readonly itemType: string | null | undefined;
  readonly onResultChanged?: CommitChange;
  readonly onSublistPressed?: () => void;
  readonly hasPendingCorrectiveAction?: boolean;
  readonly pastDue?: boolean;
  readonly goToItemAudit?: (itemResultId: string) => void;
  /** The button with the item's menu. */
  readonly menu?: ReactNode;
  /** Drawn below the question. */
  readonly informationChips?: ReactNode;
  /** Drawn below the control. */
  readonly children?: ReactNode;
}

/**
 * Stands in where a caller gives no handler, so controls can call commit without checking. It
 * lives outside the component to stay the same function between renders.
 */
const ignore: CommitChange = () => {};

/** The row of an item in any list or work order: the question, the control that answers it, and who did. */
export const ItemResult = ({
  itemType,
  onResultChanged = ignore,
  onSublistPressed,
  hasPendingCorrectiveAction = false,
  pastDue = false,
  goToItemAudit,
  menu,
  informationChips,
  children,
  ...control
}: Props) => {
  // Read from control without taking them out, since the control needs them as well and gets them
  // through the spread.
  const { itemResult, itemTemplate, listInstance, isReadOnly } = control;
  const { authedPersonId, authedPersonRoles } = useAuth();
  const styles = useDynamicStyleSheet(sheet);
  // Undefined means that nothing is waiting to be saved. "failed" brings up the notice below, and
  // other values count as saving in progress.
  const unsaved = useUnsavedState(itemResult.id);
  // The primary text serves three times: as the question, as the row's label and as the control's
  // promptText, so screen readers hear the same words that are shown.
  const { primary, secondary } = getTexts(itemTemplate.text, itemTemplate.localizedTexts);
  const { companyFile, displayFileInline } = itemTemplate;
  // In a read-only list the answer is one short button, even when it was chosen from a long row of numbers.
  const isShort = isReadOnly && itemResult.resultDouble != null;
  // The hook has to be on the left of &&. Behind !isShort it would be skipped in some renders, and
  // React would lose track of the hooks. A short answer is never wide; since resultDouble is
  // compared with null, an answer of 0 counts as short too.
  const isWide = useIsWide(itemType, itemTemplate, primary) && !isShort;
  const isComplete = Boolean(itemResult.completionTimestamp);
  // An item of type PHOTO shows its photos as the answer.
  const photosBeside = (itemType !== ITEM_TYPES.PHOTO && itemResult.resultCompanyFiles) || [];
  // Outside a list there is no listInstance, so hasScore is undefined, the points become null and
  // no badge is drawn.
  const hasScore = listInstance && shouldDisplayScore(listInstance, authedPersonId, authedPersonRoles);
  // The id makes the row findable by its item result, and the group role with its label ties the
  // question to its control. createElement is used because the component is looked up by type at
  // run time. In a read-only list onRetry is undefined, so a failed answer is reported there
  // without a way to send it again.
  return (
    <View
      id={itemResult.id}
      role="group"
      aria-label={primary}
      style={[styles.row, isComplete && styles.complete]}
    >
      <InlineMedia file={companyFile} visible={Boolean(displayFileInline) && !isReadOnly} />
      <View style={[styles.line, !menu && styles.withoutMenu]}>
        <View style={styles.body}>
          <View style={[styles.question, Boolean(informationChips) && styles.withChips]}>
            <View style={styles.texts}>
              <Text variant="question">{primary}</Text>
              {secondary?.trim() && <Text style={styles.secondary}>{secondary}</Text>}
              <Remark itemResult={itemResult} itemTemplate={itemTemplate} listInstance={listInstance} />
              <View style={styles.chips}>
                <SensorMeasurementInfo itemResult={itemResult} listInstance={listInstance} />
                {informationChips}
              </View>
            </View>
            {!displayFileInline && <FileWidget file={companyFile} />}
            <LabelsButton labels={itemTemplate.labels} />
          </View>
          <View style={isWide ? styles.wideControl : styles.control}>
            {createElement(getItemTypeComponent(itemType), {
              ...control,
              promptText: primary,
              hasPendingCorrectiveAction,
              isSaving: unsaved !== undefined && unsaved !== "failed",
              commit: onResultChanged,
              onPress: onSublistPressed,
            })}
          </View>
        </View>
        {menu}
      </View>
      <View style={[styles.more, Boolean(menu) && styles.besideMenu]}>
        {photosBeside.length > 0 && (
          <PhotosBeside
            itemResultId={itemResult.id}
            photos={photosBeside}
            promptText={primary}
            isReadOnly={isReadOnly}
            commit={onResultChanged}
          />
        )}
        {children}
        <AppendedNotes notes={itemResult.notes} />
        {unsaved === "failed" && (
          <UnsavedAnswerNotice itemResult={itemResult} onRetry={isReadOnly ? undefined : onResultChanged} />
        )}
      </View>
      <AssignmentCompletionBar
        itemResult={itemResult}
        listInstance={listInstance}
        isReadOnly={isReadOnly}
        pastDue={pastDue}
        points={hasScore ? getPoints(itemResult) : null}
        goToItemAudit={goToItemAudit}
      />
    </View>
  );
};

/** Says that an item doesn't apply or is optional. */
const Remark = ({
  itemResult,
  itemTemplate,
  listInstance,
}: Pick<ItemControlProps, "itemResult" | "itemTemplate" | "listInstance">) => {
  const styles = useDynamicStyleSheet(sheet);
  // "Doesn't apply" wins over "Optional". isRequired is compared with false, so a template that
  // leaves it null or undefined isn't called optional, and the word goes away once the item is
  // completed.
  const getText = () => {
    if (itemResult.isMarkedNA) return getMarkText(itemResult, listInstance);
    return itemTemplate.isRequired === false && !itemResult.completionTimestamp ? t("Optional") : null;
  };
  // Null means no remark, so that no empty line is added under the question.
  const text = getText();
  return (
    text !== null && (
      <Text variant="caption" style={styles.remark}>
        {text}
      </Text>
    )
  );
};

/** Controls that always take the whole width. The others stand beside the question where there is room. */
const WIDE: ReadonlySet<string | null | undefined> = new Set([
  ITEM_TYPES.SHORT_ENTRY,
  ITEM_TYPES.FREE_RESPONSE,
]);

/**
 * These put a row of choices beside the question, for which only wider screens have room.
 */
const RATINGS: ReadonlySet<string | null | undefined> = new Set([
  ITEM_TYPES.RATING_1_5,
  ITEM_TYPES.RATING_1_10,
  ITEM_TYPES.RATING_CUSTOM,
]);

/** Longer questions take more than two lines beside "Yes" and "No" on a phone. */
const LONG_BESIDE_YES_AND_NO = 36;

/**
 * Tells whether the control gets a line of its own below the question. The screen matters for
 * yes/no and ratings; for the remaining types the answer depends on the type and, for multiple
 * choice, on the template.
 */
const useIsWide = (
  itemType: string | null | undefined,
  { displayOptionsInline }: ItemControlProps["itemTemplate"],
  prompt: string,
): boolean => {
  const { isMobile } = useDimensions();
  // On a phone a question of 36 characters still shares its line with the buttons, while one of 37
  // sends them below. The translated text is measured, so the same item can differ between
  // languages.
  if (itemType === ITEM_TYPES.YES_NO) return isMobile && prompt.length > LONG_BESIDE_YES_AND_NO;
  if (RATINGS.has(itemType)) return isMobile;
  // Multiple choice needs the width only when its options are laid out in the row itself.
  return WIDE.has(itemType) || (itemType === ITEM_TYPES.MULTIPLE_CHOICE && Boolean(displayOptionsInline));
};

/**
 * The control's automatic left margin pushes it to the right edge, also after wrapping, while a
 * width of 100% forces it onto the next line. The complete style changes just the background and
 * has to follow row in the style array. Where there is no menu, withoutMenu adds the right padding
 * that line itself lacks.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
      backgroundColor: colors.surface,
      ...FOCUS_RING_INSIDE,
    },
    complete: { backgroundColor: colors.background },
    line: {
      flexDirection: "row",
      alignItems: "flex-start",
      paddingTop: 12,
      paddingBottom: 4,
      paddingLeft: 16,
    },
    withoutMenu: { paddingRight: 16 },
    body: {
      flex: 1,
      minWidth: 0,
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "flex-start",
      columnGap: 16,
      rowGap: 8,
    },
    // When the question has less room than its `flexBasis`, the control wraps into a line of its own.
    question: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 150 * TEXT_SCALE,
      minHeight: 48,
      flexDirection: "row",
      alignItems: "center",
    },
    // A chip isn't cut either.
    withChips: { minWidth: "auto", maxWidth: "100%" },
    texts: { flex: 1, minWidth: 0 },
    secondary: { opacity: 0.65 },
    remark: { color: colors.textMuted },
    // Makes up for the margin that each chip has.
    chips: { flexDirection: "row", flexWrap: "wrap", marginLeft: -4 },
    control: { maxWidth: "100%", marginLeft: "auto" },
    wideControl: { width: "100%" },
    more: { gap: 8, paddingHorizontal: 16 },
    // Ends where the controls do, to the left of the menu.
    besideMenu: { paddingRight: 48 },
  });
