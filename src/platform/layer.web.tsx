import { useEffect, useRef } from 'react'
import type { AbovePagesProps, LayerProps } from './layer'

export function Layer({ isInactive, isHidden = false, onEscape, children }: LayerProps) {
  const layer = useRef<HTMLDivElement>(null)
  const focused = useRef<Element | null>(null)
  useEffect(() => {
    if (!isInactive) return
    focused.current = layer.current?.contains(document.activeElement) ? document.activeElement : null
    layer.current?.setAttribute('inert', '')
    return () => {
      layer.current?.removeAttribute('inert')
      if (focused.current instanceof HTMLElement) focused.current.focus({ preventScroll: true })
    }
  }, [isInactive])
  // Move the focus into a new dialog, so that screen readers announce the dialog.
  useEffect(() => {
    const dialog = layer.current?.querySelector<HTMLElement>('[role=dialog]')
    if (isHidden || !dialog || dialog.contains(document.activeElement)) return
    dialog.ariaLabel ??= (dialog.querySelector('h1, [role=heading]') ?? dialog).textContent
    dialog.tabIndex = -1
    dialog.style.outline = 'none'
    dialog.focus()
  }, [isHidden])
  useEffect(() => {
    if (isInactive || !onEscape) return
    const onKey = (event: KeyboardEvent) => {
      if (event.key === 'Escape') onEscape()
    }
    document.addEventListener('keydown', onKey)
    return () => document.removeEventListener('keydown', onKey)
  }, [isInactive, onEscape])
  return (
    <div ref={layer} style={isHidden ? hiddenStyle : layerStyle}>
      {children}
    </div>
  )
}

// Without `overflow: 'clip'`, the browser would scroll the whole app when a sheet slides in.
const layerStyle = {
  position: 'absolute',
  inset: 0,
  display: 'flex',
  flexDirection: 'column',
  overflow: 'clip',
} as const
const hiddenStyle = { display: 'none' } as const

export const AbovePages = ({ children }: AbovePagesProps) => children
