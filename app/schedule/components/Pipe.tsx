import { Text, useAppTheme } from "../../components";

/** Separates the details of one line. */
export const Pipe = () => {
  const { colors } = useAppTheme();
  return (
    <Text aria-hidden variant="body2" style={{ marginRight: 6, color: colors.disabled }}>
      |
    </Text>
  );
};
