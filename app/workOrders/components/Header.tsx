/*
 * The bar above an open work order, with its number, its name and a menu of options. It reads its
 * data through a Relay fragment, so the parent's query has to spread `Header_instance` and pass
 * the reference on. On phones it also has a back button, and the same callback is given to
 * `useWayBack`. The options open in a bottom sheet, after a login if one is needed.
 */
import { View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { Heading, IconButton, Text, usePromisePortal } from "../../components";
import { useAppTheme, useDimensions } from "../../components/theme";
import { t } from "../../core/translator";
import { getHeaderColors, headerStyles } from "../../lists/components/headerSheet";
import { useWayBack } from "../../router";
import type { Header_instance$key } from "./__generated__/Header_instance.graphql";
import { WorkOrderBottomSheetContainer } from "./WorkOrderBottomSheetContainer";
import { getInstanceReferenceNumber } from "./workOrderTexts";

/**
 * `referenceId` and `referenceName` are not read here by name. They go to
 * `getInstanceReferenceNumber` with the whole object, so they are not spare.
 */
const fragment = graphql`
  fragment Header_instance on WorkOrderInstance {
    id
    name
    referenceId
    completionTimestamp
    template {
      id
      referenceName
      allowManualEmails
    }
  }
`;

interface Props {
  readonly instance: Header_instance$key;
  /** Only shown on phones. Elsewhere the column of work orders stands beside the open one. */
  readonly onPressBackButton: () => void;
}

/** Names the work order, and has its menu as long as it is open. */
export const Header = ({ instance, onPressBackButton }: Props) => {
  const workOrder = useFragment(fragment, instance);
  const { id: instanceId, name, completionTimestamp, template } = workOrder;
  // An empty string stands for no number. The line above the name is then left out.
  const number = getInstanceReferenceNumber(workOrder);
  const { isMobile } = useDimensions();
  const { ensureLoginAsync } = useAuth();
  const { showPortal } = usePromisePortal();
  // Called on each render, as hooks must be, and given undefined where there is no back button.
  useWayBack(isMobile ? onPressBackButton : undefined);
  const { backgroundColor, color } = getHeaderColors(useAppTheme(), {});
  // Nothing opens if the login is not completed. The title falls back from the number to the name,
  // then to an empty text: `||` is needed because a missing number is "" and not null. Without a
  // template, manual emails count as not allowed.
  const showOptions = async () => {
    if (await ensureLoginAsync())
      showPortal(WorkOrderBottomSheetContainer, {
        instanceId,
        title: number || (name ?? ""),
        allowManualEmails: template?.allowManualEmails ?? false,
      });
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
          {number !== "" && (
            <Text variant="subtitle1" numberOfLines={1} style={{ color }}>
              {number}
            </Text>
          )}
          <Heading takesFocus variant="h6" numberOfLines={2} style={{ color, outlineColor: color }}>
            {name}
          </Heading>
        </View>
        {!completionTimestamp && (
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
