import { View } from "react-native";
import { useAuth } from "../../auth/components/AuthProvider";
import { Heading, IconButton, Text, usePromisePortal } from "../../components";
import { useAppTheme, useDimensions } from "../../components/theme";
import { t } from "../../core/translator";
import { getHeaderColors, headerStyles } from "../../lists/components/headerSheet";
import { useWayBack } from "../../router";
import { WorkOrderBottomSheetContainer } from "./WorkOrderBottomSheetContainer";

interface Props {
  readonly instanceId: string;
  /** The number of the work order. Empty until it has one. */
  readonly title: string;
  /** What the work order is called. */
  readonly body: string;
  /** For phones. Elsewhere the others stand beside it. */
  readonly onPressBackButton: () => void;
  readonly allowManualEmails?: boolean;
  /** It is closed, and stays as it is. */
  readonly isReadOnly?: boolean;
}

/** Which work order this is, and what can be done with it as a whole. */
export const Header = ({
  instanceId,
  title,
  body,
  onPressBackButton,
  allowManualEmails = false,
  isReadOnly = false,
}: Props) => {
  const { isMobile } = useDimensions();
  const { ensureLoginAsync } = useAuth();
  const { showPortal } = usePromisePortal();
  useWayBack(isMobile ? onPressBackButton : undefined);
  const { backgroundColor, color } = getHeaderColors(useAppTheme(), {});
  const showOptions = async () => {
    if (await ensureLoginAsync())
      showPortal(WorkOrderBottomSheetContainer, { instanceId, title: title || body, allowManualEmails });
  };
  return (
    <View style={[headerStyles.header, { backgroundColor }]}>
      <View style={[headerStyles.line, !isMobile && headerStyles.first]}>
        {isMobile && (
          <IconButton
            iconName="arrow-left"
            color={color}
            accessibilityLabel={t("Back button")}
            onPress={onPressBackButton}
          />
        )}
        <View style={headerStyles.titles}>
          {title !== "" && (
            <Text variant="subtitle1" numberOfLines={1} style={{ color }}>
              {title}
            </Text>
          )}
          <Heading takesFocus variant="h6" numberOfLines={2} style={{ color, outlineColor: color }}>
            {body}
          </Heading>
        </View>
        {!isReadOnly && (
          <IconButton
            iconName="dots-vertical"
            color={color}
            accessibilityLabel={t("Work order options")}
            onPress={() => void showOptions()}
          />
        )}
      </View>
    </View>
  );
};
