import { useAuth } from "../../../auth/components/AuthProvider";
import { ListItemButton, type ListItemButtonProps } from "./ListItemButton";

/** Opens what chooses an answer, for somebody who is signed in. Read-only it is filled once there is one. */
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
