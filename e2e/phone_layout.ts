import type { Page } from '@playwright/test'
import type { MeasureFunction, Node, Yoga } from 'yoga-layout/load'

/*
 * Phones lay out views with Yoga, which differs from CSS. These styles look right in browsers, but wrong on phones:
 *
 * - `height: '100%'`, if the parent has no `height`, is as tall as the whole page or list. Use `flexGrow: 1`.
 * - `flexGrow: 1`, if the parent has no `height` and is centered by `alignItems`, can fill the whole page. Give the parent
 *   a `height`.
 * - `aspectRatio` ignores `maxWidth` when it determines the height. Set `maxHeight` as well.
 * - `flexBasis` does not make a row with `flexWrap` wrap. Set `minWidth` as well.
 * - `minWidth` in percent in a row with `flexWrap` and padding includes the padding. Put the padding on an outer view.
 * - `width` in percent with `position: 'absolute'` excludes the padding of the parent. Use `left` and `right`.
 * - `flex: 1` in a column without a `height` can be 0 points tall. Use `flexGrow: 1`.
 * - A text in a row does not shrink. Set `flexShrink: 1`.
 *
 * To check a view, add it to the gallery, and run `npx playwright test e2e/gallery.spec.ts -g cards.tsx`, with the name of
 * its file. Each journey also checks its last page. Files that have another version for browsers, such as
 * `src/platform/layer.tsx`, can't be checked.
 */

declare global {
  interface Window {
    yoga?: Yoga
  }
}

/**
 * Returns the views of the open page that have a different size or position on phones.
 *
 * Phones use Yoga instead of CSS to lay out views. This function lays out the same page with both. Yoga receives the
 * styles from the browser, which also measures the texts.
 */
export async function findLayoutDifferences(page: Page): Promise<string[]> {
  if ((await page.locator('#root').count()) === 0) return []
  if (!(await page.evaluate(() => 'yoga' in window))) await loadYoga(page)
  return page.evaluate(compareLayouts)
}

async function loadYoga(page: Page): Promise<void> {
  await page.route('**/yoga-layout/**', (route, request) =>
    route.fulfill({ path: `node_modules${new URL(request.url()).pathname}` }),
  )
  // This is a string, because Playwright would replace `import()` in a function.
  await page.evaluate(`(async () => {
    const { loadYoga } = await import(location.origin + '/yoga-layout/dist/src/load.js')
    window.yoga = await loadYoga()
  })()`)
}

/** Runs in the browser, so it can't use other functions of this file. */
function compareLayouts(): string[] {
  const yoga = window.yoga as Yoga
  const constants = yoga as unknown as Readonly<Record<string, number | undefined>>
  const root = document.getElementById('root') as HTMLElement
  const config = yoga.Config.create()
  config.setErrata(yoga.ERRATA_ALL) // React Native uses this compatibility mode
  config.setPointScaleFactor(0) // no rounding

  const textCopies = document.createElement('div')
  textCopies.style.cssText = 'position: absolute; width: 0; height: 0; overflow: hidden; contain: strict'
  document.body.append(textCopies)
  // On phones, texts in a row shrink only if their style says so.
  const phoneStyles = document.createElement('style')
  phoneStyles.textContent = ':where([dir=auto]) { flex-shrink: 0 }'
  document.head.prepend(phoneStyles)
  const nodes = new Map<HTMLElement, Node>()
  const rootNode = createNode(root)
  phoneStyles.remove()
  rootNode.setWidth(root.offsetWidth)
  rootNode.setHeight(root.offsetHeight)
  rootNode.calculateLayout(undefined, undefined)

  const differences: { size: number; text: string }[] = []
  const inWrappingRows = new Set<Element>()
  for (const [view, node] of nodes) {
    const { offsetParent, parentElement: parent } = view
    if (!offsetParent || !parent || view === root) continue
    const { flexWrap, alignItems } = getComputedStyle(parent)
    if (inWrappingRows.has(parent) || flexWrap === 'wrap') inWrappingRows.add(view)
    const onPhones = node.getComputedLayout()
    const isInParent = offsetParent === parent
    const inBrowsers = {
      left: view.offsetLeft + (isInParent ? parent.clientLeft : -parent.offsetLeft),
      top: view.offsetTop + (isInParent ? parent.clientTop : -parent.offsetTop),
      width: view.offsetWidth,
      height: view.offsetHeight,
    }
    // Yoga divides the width of a wrapping row a little differently between its buttons.
    const sideways = inWrappingRows.has(view) ? 40 : 10
    // This comparison does not tell Yoga the baselines of the texts.
    const tolerance = { left: sideways, top: alignItems === 'baseline' ? 10 : 2, width: sideways, height: 2 }
    for (const side of ['left', 'top', 'width', 'height'] as const) {
      const size = Math.abs(onPhones[side] - inBrowsers[side])
      if (size <= tolerance[side]) continue
      const name = view.dataset.testid ?? view.ariaLabel ?? view.textContent?.slice(0, 60)
      const [phone, browser] = [onPhones[side], inBrowsers[side]].map(Math.round)
      differences.push({ size, text: `"${name}": ${side} is ${phone} on phones, but ${browser} in browsers` })
    }
  }
  rootNode.freeRecursive()
  config.free()
  textCopies.remove()
  const largest = differences.sort((a, b) => b.size - a.size).slice(0, 5)
  return largest.map(({ text }) => text)

  function createNode(view: HTMLElement): Node {
    const node = yoga.Node.createWithConfig(config)
    nodes.set(view, node)
    const styles = view.computedStyleMap()
    /** Returns a number for pixels, and a string for percentages and keywords. */
    const style = (name: string) => {
      const value = styles.get(name)
      if (value instanceof CSSUnitValue) return value.unit === 'percent' ? `${value.value}%` : value.value
      return /^(none|normal)$/.test(`${value}`) ? undefined : `${value}`
    }
    const length = (name: string) => style(name) as number | `${number}%` | 'auto' | undefined
    const limit = (name: string) => {
      const value = length(name)
      return value === 'auto' ? undefined : value
    }
    /** Returns the value of a Yoga constant, such as `ALIGN_FLEX_START`. */
    const constant = (kind: string, name: string) =>
      constants[`${kind}_${style(name)}`.toUpperCase().replaceAll('-', '_')]

    const display = style('display')
    if (display === undefined) {
      node.setDisplay(yoga.DISPLAY_NONE)
      return node
    }
    node.setWidth(length('width'))
    node.setHeight(length('height'))
    node.setMinWidth(limit('min-width'))
    node.setMinHeight(limit('min-height'))
    node.setMaxWidth(limit('max-width'))
    node.setMaxHeight(limit('max-height'))
    const [, width, height = 1] = /^([\d.]+)(?: \/ ([\d.]+))?$/.exec(`${style('aspect-ratio')}`) ?? []
    if (width) node.setAspectRatio(Number(width) / Number(height))
    node.setFlexGrow(Number(style('flex-grow')))
    node.setFlexShrink(Number(style('flex-shrink')))
    node.setFlexBasis(length('flex-basis'))
    node.setFlexDirection(constant('FLEX_DIRECTION', 'flex-direction') ?? yoga.FLEX_DIRECTION_COLUMN)
    node.setFlexWrap(constant('WRAP', 'flex-wrap') ?? yoga.WRAP_NO_WRAP)
    node.setAlignItems(constant('ALIGN', 'align-items') ?? yoga.ALIGN_STRETCH)
    node.setAlignSelf(constant('ALIGN', 'align-self') ?? yoga.ALIGN_AUTO)
    node.setAlignContent(constant('ALIGN', 'align-content') ?? yoga.ALIGN_FLEX_START)
    node.setJustifyContent(constant('JUSTIFY', 'justify-content') ?? yoga.JUSTIFY_FLEX_START)
    node.setGap(yoga.GUTTER_ROW, limit('row-gap') ?? 0)
    node.setGap(yoga.GUTTER_COLUMN, limit('column-gap') ?? 0)
    if (/absolute|fixed/.test(`${style('position')}`)) node.setPositionType(yoga.POSITION_TYPE_ABSOLUTE)
    const overflow = `${style('overflow-x')} ${style('overflow-y')}`
    if (/auto|scroll/.test(overflow)) node.setOverflow(yoga.OVERFLOW_SCROLL)
    for (const side of ['top', 'right', 'bottom', 'left']) {
      const edge = constants[`EDGE_${side.toUpperCase()}`] ?? yoga.EDGE_ALL
      node.setMargin(edge, length(`margin-${side}`))
      node.setPadding(edge, limit(`padding-${side}`))
      node.setBorder(edge, Number(style(`border-${side}-style`) && style(`border-${side}-width`)) || 0)
      node.setPosition(edge, limit(side))
    }
    if (display === 'contents') node.setDisplay(yoga.DISPLAY_CONTENTS)
    if (display === 'flex' || display === 'contents') {
      for (const child of view.children) node.insertChild(createNode(child as HTMLElement), node.getChildCount())
    } else
      node.setMeasureFunc(
        view.dir === 'auto' && !/INPUT|TEXTAREA/.test(view.tagName) ? measureText(view) : keepSize(view),
      )
    return node
  }

  function measureText(view: HTMLElement): MeasureFunction {
    const copy = view.cloneNode(true) as HTMLElement
    copy.style.cssText += '; position: absolute; margin: 0; border: 0; padding: 0; width: max-content; height: auto'
    copy.style.cssText += '; min-width: 0; min-height: 0; max-width: none; max-height: none; transform: none'
    textCopies.append(copy)
    let inOneLine: DOMRect | undefined
    return (width, widthMode) => {
      inOneLine ??= copy.getBoundingClientRect()
      let size = inOneLine
      if (widthMode !== yoga.MEASURE_MODE_UNDEFINED && width < inOneLine.width) {
        copy.style.maxWidth = `${width}px`
        size = copy.getBoundingClientRect()
      }
      return { width: widthMode === yoga.MEASURE_MODE_EXACTLY ? width : size.width, height: size.height }
    }
  }

  /** For text fields, pictures and other views without children. */
  function keepSize(view: HTMLElement): MeasureFunction {
    const { paddingTop, paddingBottom, paddingLeft, paddingRight } = getComputedStyle(view)
    const width = view.clientWidth - parseFloat(paddingLeft) - parseFloat(paddingRight)
    const height = view.clientHeight - parseFloat(paddingTop) - parseFloat(paddingBottom)
    return () => ({ width, height })
  }
}
