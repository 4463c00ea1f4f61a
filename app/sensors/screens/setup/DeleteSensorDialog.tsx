/*
 * Asks what should happen to a sensor before it is deleted, and itself changes nothing. The dialog
 * is opened through showPortalAsync in SetupActions, which waits for one of two outcomes: cancel,
 * or complete with "REPLACE" or "DELETE". Acting on that answer is left to the caller, so a new
 * choice here needs a matching branch there.
 */
import { StyleSheet, View } from "react-native";
import { Button, IconButton, type PopupProps, Text, useAppTheme } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";
import { useSupportArticles } from "../../../help/withSupportArticles";

/** Offers to replace the sensor in place of deleting it: many people only have a new one for the same place. */
export const DeleteSensorDialog = ({ cancel, complete }: PopupProps<"REPLACE" | "DELETE">) => {
  const { colors } = useAppTheme();
  // May be missing, in which case the footer leaves out the information button and keeps the other
  // three.
  const { REPLACE_SENSOR: article } = useSupportArticles("REPLACE_SENSOR");
  return (
    <DialogBox title={t("It's quicker to replace sensors")} close={cancel}>
      <DialogBox.Content>
        <Text>
          {t(
            "Replacing a sensor hardware unit with a new sensor will maintain reporting continuity. Only delete sensors you no longer wish to see in reports.",
          )}
        </Text>
      </DialogBox.Content>
      <DialogBox.Footer>
        {article && (
          <View style={styles.start}>
            <IconButton
              iconName="information-outline"
              size={28}
              color={colors.primary}
              accessibilityLabel={t("How to replace a sensor")}
              onPress={article.open}
            />
          </View>
        )}
        <Button asLink onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button asLink type="red" onPress={() => complete("DELETE")}>
          {t("Delete")}
        </Button>
        <Button asLink onPress={() => complete("REPLACE")}>
          {t("Replace")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

/**
 * The auto margin takes up the free width of the row, which holds the information button at the
 * start and pushes the other buttons to the end.
 */
const styles = StyleSheet.create({ start: { marginRight: "auto" } });
