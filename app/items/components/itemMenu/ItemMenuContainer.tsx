/*
 * Connects an item's menu button to the options that suit its situation. The open state belongs to
 * the parent and passes through to ItemMenuComponent, while the other props go to the hook that
 * works out the options. A press on an option closes the menu and then runs its action.
 */
import { graphql } from "react-relay";
import { ItemMenuComponent, ItemMenuOption } from "./ItemMenuComponent";
import type { ItemMenuProps } from "./types";
import { useItemMenuOptions } from "./useItemMenuOptions";

graphql`
  fragment ItemMenuContainer_itemResult on ItemResult {
    id
    completionTimestamp
    isMarkedNA
    isSwept
    resultDouble
    resultCompanyFiles {
      id
    }
    itemAssignment {
      id
      assignedPerson {
        id
      }
    }
    itemTemplate {
      id
      type
      allowGalleryImage
      isAutoComplete
      isRequired
      manualEntryEnabled
      naType
      sensorEnabled
      sensorZone {
        id
        name
      }
      unit
    }
  }
`;

graphql`
  fragment ItemMenuContainer_listInstance on ListInstance {
    id
    assignedPerson {
      id
    }
    sourceItemResult {
      id
      isMarkedNA
    }
    listTemplate {
      id
      canShareAll
      rolesAssigned {
        id
      }
    }
  }
`;

interface Props extends ItemMenuProps {
  readonly open: boolean;
  readonly onSetMenuVisible: (visible: boolean) => void;
}

export const ItemMenuContainer = ({ open, onSetMenuVisible, ...rest }: Props) => (
  <ItemMenuComponent open={open} onSetMenuVisible={onSetMenuVisible}>
    <ItemMenuOptions {...rest} close={() => onSetMenuVisible(false)} />
  </ItemMenuComponent>
);

/**
 * A component of its own, so that the hook runs when the options are drawn and not for each closed
 * menu in a long list.
 */
const ItemMenuOptions = ({ close, ...props }: ItemMenuProps & { readonly close: () => void }) =>
  useItemMenuOptions(props).map(({ key, getText, icon, onPress }) => (
    <ItemMenuOption
      key={key}
      text={getText()}
      icon={icon}
      onPress={() => {
        // Closes first, so that the menu is already on its way out when the action opens
        // something, and closes even if the action throws.
        close();
        onPress();
      }}
    />
  ));
