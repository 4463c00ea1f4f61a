import { useAuth } from "../../../auth/components/AuthProvider";
import { ListItemButton, type ListItemButtonProps } from "./ListItemButton";

/**
 * Opens the choice of an answer, after a sign-in if need be. In a read-only list it is filled once there is an answer.
 */
export const ItemTypeButton = ({
  onPress,
  outlined = false,
  disabled = false,
  ...rest
}: ListItemButtonProps) => {
  const { ifAuthedPersonDo } = useAuth();
  return (
    <ListItemButton
      {...rest}
      disabled={disabled}
      outlined={!disabled || outlined}
      onPress={() => onPress && ifAuthedPersonDo(onPress)}
    />
  );
};
