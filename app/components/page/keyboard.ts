/**
 * Props that let a view answer to keys in the browser; `act` tells whether it did. React Native passes them on but has
 * no type for them yet.
 */
export const keyboard = (act: (key: string) => boolean) => ({
  onKeyDown: (event: { key: string; preventDefault(): void }) => {
    if (act(event.key)) event.preventDefault();
  },
});
