import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../components";
import type { Person } from "../person";

interface Props {
  readonly person: Pick<Person, "firstName" | "lastName">;
  readonly size: number;
}

/** The person's initials. The name stands beside it. */
export const Avatar = ({ person: { firstName, lastName }, size }: Props) => {
  const { colors } = useAppTheme();
  const initials = [firstName, lastName].map((name) => Array.from(name ?? "")[0] ?? "").join("");
  return (
    <View
      aria-hidden
      style={[
        styles.circle,
        { width: size, height: size, borderRadius: size / 2, backgroundColor: colors.blue50 },
      ]}
    >
      <Text
        allowFontScaling={false}
        style={[styles.initials, { fontSize: size * 0.36, lineHeight: size * 0.5, color: colors.blue700 }]}
      >
        {initials.toUpperCase()}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({
  circle: { alignItems: "center", justifyContent: "center" },
  initials: { fontWeight: "600" },
});
