/*
 * Puts a small round badge over the corner of an avatar, and works out the props for it from a
 * request. A caller passes the result of getAvatarProps to the component; without an iconName the
 * plain avatar remains.
 */
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, getIconForeground, Icon, type IconName, useAppTheme } from "../../components";
import { UserAvatar } from "../../components/UserAvatar";
import { ScheduleEventRequestStatusType } from "../enums";

interface Props extends ComponentProps<typeof UserAvatar> {
  readonly iconName?: IconName;
  readonly iconBackgroundColor?: string;
}

/** A person's picture, with the status of their request in the corner. */
export const UserAvatarWithIcon = ({ iconName, iconBackgroundColor, ...avatar }: Props) => {
  const { colors } = useAppTheme();
  // Hidden from screen readers, badge included, so the status has to be given in words next to it.
  // The avatar's props come after the two default colors and can replace them.
  return (
    <View aria-hidden>
      <UserAvatar backgroundColor={colors.blue100} textColor={colors.blue700} {...avatar} />
      {iconName && (
        <View style={[styles.badge, { borderColor: colors.gray100, backgroundColor: iconBackgroundColor }]}>
          <Icon name={iconName} size={12} color={getIconForeground(iconBackgroundColor ?? colors.surface)} />
        </View>
      )}
    </View>
  );
};

interface Request {
  /** The request is decided. */
  readonly readOnly: boolean;
  readonly status?: string | null;
  readonly uri?: string | null;
  readonly theme: AppTheme;
}

export const getAvatarProps = ({ readOnly, status, uri, theme: { colors } }: Request): Props => {
  const avatar = { uri, size: 48 };
  // An open request gets no icon, whatever its status says.
  if (!readOnly) return avatar;
  // Among decided requests just this one status gets the thumb down. Any other, even null, gets
  // the thumb up, so readOnly has to be right.
  const isDenied = status === ScheduleEventRequestStatusType.DENIED;
  return {
    ...avatar,
    iconName: isDenied ? "thumb-down" : "thumb-up",
    iconBackgroundColor: isDenied ? colors.red500 : colors.green500,
  };
};

/**
 * The radius is half the side of 24, which makes a circle, and the negative offsets let it reach 4
 * beyond the picture.
 */
const styles = StyleSheet.create({
  badge: {
    position: "absolute",
    right: -4,
    bottom: -4,
    width: 24,
    height: 24,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 2,
    borderRadius: 12,
  },
});
