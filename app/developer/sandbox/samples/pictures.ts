// Neither a server nor a file is asked for them, so they look the same offline and on every platform.

/** A sunny hill. */
export const PICTURE =
  "data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAACgAAAAeAgMAAAAjs7ROAAAADFBMVEWSy/H/2GReyXcFfzX383ZrAAAAXklEQVR42pXMsQ2AMAwEwIBEQ0XDPoxA4/0okSkygkd7EuJ8UiAkvjq/rA/hfxZqEHKS7YWr7N8P3ULZHVVPvzXleDRnKkuvC7UjAKeRESTI2AjyajTSy0wja5lYhRvmGny4kgYlYgAAAABJRU5ErkJggg==";

/** One that can't be shown. */
export const MISSING_PICTURE = "data:image/png;base64,";
