/*
 * Fixes `Button` to its primary variant; the caller's style follows the preset and overrides it.
 */
import { type ActionProps, presetStyle } from './actionPreset'
import { Button } from './Button'

export function PrimaryAction({ size, grow, share, style, ...button }: ActionProps) {
  return <Button {...button} variant="primary" style={[presetStyle({ size, grow, share }), style]} />
}
