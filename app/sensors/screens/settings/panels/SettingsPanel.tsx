/*
 * Shows the heading, notices and settings of the rule that the context holds as chosen, and lets
 * people delete it. The outer component picks the sensor and rule, and the inner one works out who
 * else shares the rule and how far it can be changed. Both read the same context, through which a
 * deletion also goes after it has been confirmed.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { type AppTheme, Heading, IconButton, Text, useDynamicStyleSheet } from "../../../../components";
import { confirm } from "../../../../components/confirm";
import { t } from "../../../../core/translator";
import { combineNames, getConditionText, getPublisherText } from "../options/ruleTexts";
import type { Rule, Sensor } from "../rules/rules";
import { useSensorSettingsContext } from "../useSensorSettings";
import { ConditionSettings } from "./ConditionSettings";
import { NotificationSettings } from "./NotificationSettings";

/** All settings of the chosen rule. */
export const SettingsPanel = () => {
  // Either can be missing, and then nothing is drawn. The inner component can therefore rely on
  // having both.
  const { sensor, rule } = useSensorSettingsContext();
  // With a new key, the settings of the next rule begin at their top.
  return sensor && rule && <RuleSettings key={rule.id} sensor={sensor} rule={rule} />;
};

interface Props {
  readonly sensor: Sensor;
  readonly rule: Rule;
}

const RuleSettings = ({ sensor, rule }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { deleteRule, isSaving, sensors, temperatureScale } = useSensorSettingsContext();
  // Serves as the heading and again in the question before deletion, so that people see the same
  // words in both.
  const condition = getConditionText(rule, temperatureScale, sensor.simulation);
  // One rule can watch several sensors. If rule 7 is among the scenarios of sensors A and B, the
  // panel of A lists B here. A sensor without a name still counts, as an empty text, so the notice
  // about shared changes isn't lost.
  const others = (sensors ?? [])
    .filter(({ id, scenarios }) => id !== sensor.id && scenarios.some((other) => other.id === rule.id))
    .map(({ name }) => name ?? "");
  // Locked is the stricter state and is passed on to both groups of settings. Managed is wider: a
  // single entry in immutable is enough to hide the delete button and show the publisher's notice,
  // while isLocked stays false.
  const isLocked = rule.isContentGroup;
  const isManaged = isLocked || (rule.immutable ?? []).length > 0;
  const isDeleting = isSaving(rule.id, "rule");

  // Waits for the answer before anything is deleted. The question names this sensor first and then
  // the others, because they share the rule.
  const askToDelete = async () => {
    const isWanted = await confirm({
      title: t("Confirm deletion."),
      text: (
        <>
          {t("Kevra will no longer monitor the %{sensorName} for the following condition:", {
            sensorName: combineNames([sensor.name ?? "", ...others]),
          })}{" "}
          <Text style={styles.bold}>{condition}</Text>
        </>
      ),
      cancelText: t("No, cancel"),
      confirmText: t("Yes, delete"),
    });
    // Not awaited: the button follows the deletion through isSaving, which also disables it
    // meanwhile.
    if (isWanted) deleteRule(sensor, rule);
  };
  return (
    <ScrollView>
      <View style={styles.header}>
        <Heading level={2} variant="h6" style={styles.title}>
          {condition}
        </Heading>
        {!isManaged && (
          <IconButton
            iconName="trash-can-outline"
            accessibilityLabel={t("Delete alert")}
            progress={isDeleting}
            disabled={isDeleting}
            onPress={() => void askToDelete()}
          />
        )}
      </View>
      {others.length > 0 && (
        <Text style={styles.notice}>
          {t("This alert also watches %{sensors}. What you change here changes there too.", {
            sensors: combineNames(others),
          })}
        </Text>
      )}
      {isManaged && <Text style={styles.notice}>{getPublisherText(rule.publisherName, isLocked)}</Text>}
      <ConditionSettings sensor={sensor} rule={rule} isLocked={isLocked} />
      <NotificationSettings rule={rule} isLocked={isLocked} />
    </ScrollView>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    header: {
      flexDirection: "row",
      alignItems: "flex-start",
      paddingLeft: 16,
      paddingRight: 4,
      paddingVertical: 12,
      borderBottomWidth: 1,
      borderColor: colors.divider,
    },
    title: { flex: 1, paddingVertical: 8 },
    notice: { padding: 16, backgroundColor: colors.gray100 },
    bold: { fontWeight: "700" },
  });
