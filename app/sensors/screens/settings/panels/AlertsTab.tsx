/*
 * Lists the rules of one sensor in sections by priority and offers a button to add another. The
 * sensor comes in as a prop, while the chosen rule, the temperature scale and the saving state
 * come from the settings context. Tapping a row passes its rule to `selectRule`, and the row whose
 * id equals that of the context's rule is highlighted. Without sections an empty state replaces
 * the list, but the button stays.
 */
import { Pressable, ScrollView, StyleSheet, View } from "react-native";
import { type AppTheme, EmptyState, Heading, Text, useDynamicStyleSheet } from "../../../../components";
import { FAB } from "../../../../components/FAB";
import { FOCUS_RING_INSIDE } from "../../../../components/theme";
import { useSingleTap } from "../../../../components/useSingleTap";
import { t } from "../../../../core/translator";
import { AlertIcon } from "../../../components/AlertIcon";
import {
  getConditionText,
  getNotificationText,
  getRecipientNames,
  getPrioritySectionInfo,
} from "../options/ruleTexts";
import type { Rule, Sensor } from "../rules/rules";
import { useSensorSettingsContext } from "../useSensorSettings";

interface Props {
  readonly sensor: Sensor;
}

/** The rules of a sensor, the critical ones first. */
export const AlertsTab = ({ sensor }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { addRule, isSaving } = useSensorSettingsContext();
  const add = useSingleTap(() => addRule(sensor));
  // Asked for with the sensor's id and not a rule's, since adding concerns the sensor as a whole.
  // While it is true, the button shows that it is loading and takes no more taps.
  const isAdding = isSaving(sensor.id, "rule");
  // Each priority is also the React key of its section, so it may occur only once. "ALERT" gets
  // the heading for critical rules, and any other priority the one for warnings.
  const sections = getPrioritySectionInfo(sensor.scenarios);
  return (
    <View style={styles.fill}>
      {sections.length === 0 ? (
        <EmptyState
          icon="bell-outline"
          header={t("No alerts")}
          caption={t("Nobody is told when this sensor gets too warm or too cold.")}
        />
      ) : (
        <ScrollView contentContainerStyle={styles.rows}>
          {sections.map(({ priority, data }) => (
            <View key={priority}>
              <Heading level={3} variant="subtitle1" style={styles.title}>
                {priority === "ALERT" ? t("Critical") : t("Warning")}
              </Heading>
              {data.map((rule) => (
                <RuleRow key={rule.id} rule={rule} simulation={sensor.simulation} />
              ))}
            </View>
          ))}
        </ScrollView>
      )}
      <FAB
        icon="plus"
        position="bottom-right"
        accessibilityLabel={t("Add alert")}
        loading={isAdding}
        disabled={isAdding}
        onPress={() => add()}
      />
    </View>
  );
};

/**
 * The simulation belongs to the sensor and not to the rule, so it is passed along for the text of
 * the condition.
 */
interface RowProps {
  readonly rule: Rule;
  readonly simulation: Sensor["simulation"];
}

const RuleRow = ({ rule, simulation }: RowProps) => {
  const styles = useDynamicStyleSheet(sheet);
  // The context's rule is renamed, since `rule` is already the one that this row shows.
  const { rule: selected, selectRule, temperatureScale } = useSensorSettingsContext();
  // When no rule is chosen, the id to compare with is undefined and no row is highlighted. For
  // `aria-current`, false is turned into undefined, which leaves the attribute out.
  const isSelected = rule.id === selected?.id;
  // Looks at the recipients of all the rule's notifications together. With none at all, the second
  // line turns to the error colour, so that a rule which reaches nobody stands out.
  const tellsNobody = getRecipientNames(rule.notifications).length === 0;
  return (
    <Pressable
      role="button"
      aria-current={isSelected || undefined}
      onPress={() => selectRule(rule)}
      style={({ pressed }) => [styles.row, isSelected && styles.selected, pressed && styles.pressed]}
    >
      <AlertIcon readingType={rule.readingType} alertType={rule.alertType} />
      <View style={styles.texts}>
        <Text>{getConditionText(rule, temperatureScale, simulation)}</Text>
        <Text variant="body2" style={tellsNobody ? styles.silent : styles.muted}>
          {getNotificationText(rule.notifications)}
        </Text>
        {rule.publisherName !== null && (
          <Text variant="body2" style={styles.publisher}>
            {t("Managed by %{publisherName}", { publisherName: rule.publisherName })}
          </Text>
        )}
      </View>
    </Pressable>
  );
};

/**
 * In a row's list of styles `pressed` comes after `selected`, so its background wins while a
 * chosen row is held down. The `minWidth` of 0 lets long texts shrink to the room beside the icon.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    fill: { flex: 1 },
    // Room to scroll the last row out from under the button.
    rows: { paddingBottom: 88 },
    title: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 8 },
    row: {
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      minHeight: 64,
      paddingHorizontal: 16,
      paddingVertical: 12,
      ...FOCUS_RING_INSIDE,
    },
    selected: { backgroundColor: colors.blue50 },
    pressed: { backgroundColor: colors.gray100 },
    texts: { flex: 1, minWidth: 0 },
    silent: { color: colors.error },
    muted: { color: colors.textMuted },
    publisher: { color: colors.primary },
  });
