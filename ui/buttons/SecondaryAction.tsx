/*
 * Fixes `Button` to its secondary variant; the caller's style follows the preset and overrides it.
 */
import { type ActionProps, presetStyle } from './actionPreset'
import { Button } from './Button'

export function SecondaryAction({ size, grow, share, style, ...button }: ActionProps) {
  return <Button {...button} variant="secondary" style={[presetStyle({ size, grow, share }), style]} />
}
