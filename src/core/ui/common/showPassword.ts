/** Makes a password readable, or hides it again; the eye beside its field shows which. */
export function showPassword($input: JQuery, $eye: JQuery, isReadable: boolean): void {
  $input.attr('type', isReadable ? 'text' : 'password');
  $eye
    .toggleClass('halvern-Eye-Icon-Show', isReadable)
    .toggleClass('halvern-Eye-Icon-Hide', !isReadable)
    .attr('aria-pressed', String(isReadable));
}
