// Pictures inside the code, so that they look the same offline and on every platform.

/** A sunny hill. */
export const PICTURE =
  "data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAKAAAAB4AgMAAAAIzBH8AAAADFBMVEWSy/H/2GReyXcFfzX383ZrAAABPklEQVR42u3UvXHDMAyGYUU5N+mzhJaIR0hh7pNRVPrIAiNgJW/w5Ww5F8sCqbdQY59RP/pAiD9d96pXPUrtGXtL6RvBz5QSDGSRuzM8wM6o98WlPVsiWSSGuwketoPT0GDsR4BXt741TzX19odi+4OL7wy/hfhe45cCvz38Nau8j30+13H14498rR/oVuSNy7nh+lvXWmee14gaN5r3967WfFjAePJlYCUyCAzniQLDeYYYjjBwGTnU4NjelPrgVXj/LzONzDQy08jcjHzXpU4rcPzSX7Wh67866FrQxGARhILQITRBKAgNwiIIHcIgMIYOYRQYQocwDIygQxgHBtAhrAQuoVEoCI1CQWgUOoRFEDqEjcA5dAhbgTNoFApCo1AQGoWC0CgUhEahIDQIiyB0CEHgBAWhQ2hisCCnXzQZKDL/HErLAAAAAElFTkSuQmCC";

/** A picture that can't be shown. */
export const MISSING_PICTURE = "data:image/png;base64,";
